#include "contests/zcl_pause_info.hpp"

#include "contests/cash_league_contest_handler.hpp"
#include "contests/contest_match.hpp"
#include "engine/text.hpp"

ENGINE_COMPONENT(ZCLPauseInfo)

void ZCLPauseInfo::Init() {
  const CashLeagueContestHandler* const contests = CashLeagueContestHandler::instance.get();
  const bool isContest = contests && contests->isZCLModePlaying;
  status.setShown(!isContest);
  card.setShown(isContest);
  if (!isContest) return;
  const LiveActiveContest& contest = *contests->currentSelectedContest;
  image.sprite = CashLeagueContestHandler::CampaignSprites(contest.campaignID);
  title.text = engine::text::upper(contest.campaignName);
  info.text = engine::text::replaced(ruleInWords(contest), "\n", " ");
}
