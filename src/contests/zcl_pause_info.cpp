#include "contests/cash_league_contest_handler.hpp"
#include "contests/contest_match.hpp"
#include "engine/component.hpp"
#include "engine/text.hpp"
#include "engine/ui/widget.hpp"

/// Shows the current contest on the pause screen, in place of the match's score.
class ZCLPauseInfo : public engine::Component {
 public:
  void Init();

 private:
  void enable() override { Init(); }

  Widget& status = widget<Widget>("status");
  Widget& card = widget<Widget>("contestCard");
  Image& image = widget<Image>("contestImage");
  Text& title = widget<Text>("contestTitle");
  Text& info = widget<Text>("contestInfo");
};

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
