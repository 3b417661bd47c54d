#include "contests/cash_league_contest_handler.hpp"
#include "engine/component.hpp"
#include "engine/text.hpp"
#include "engine/ui/widget.hpp"

/// Shows the campaign in the opening of a contest's match.
class ContestBanner : public engine::Component {
  void enable() override;

  Widget& ZCLParent = widget<Widget>("ZCLParent");
  Text& campaign = widget<Text>("campaign");
};

ENGINE_COMPONENT(ContestBanner)

void ContestBanner::enable() {
  const CashLeagueContestHandler* const contests = CashLeagueContestHandler::instance;
  const bool isContest = contests && contests->isZCLModePlaying;
  ZCLParent.setShown(isContest);
  if (isContest) campaign.text = engine::text::upper(contests->currentSelectedContest->campaignName);
}
