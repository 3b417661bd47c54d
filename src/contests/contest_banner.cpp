#include "contests/contest_banner.hpp"

#include "contests/cash_league_contest_handler.hpp"
#include "engine/text.hpp"

ENGINE_COMPONENT(ContestBanner)

void ContestBanner::enable() {
  const CashLeagueContestHandler* const contests = CashLeagueContestHandler::instance;
  const bool isContest = contests && contests->isZCLModePlaying;
  ZCLParent.setShown(isContest);
  if (isContest) campaign.text = engine::text::upper(contests->currentSelectedContest->campaignName);
}
