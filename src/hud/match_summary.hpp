#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "hud/table4x2.hpp"
#include "match/match_end.hpp"

class Innings;
struct Wallet;

/// Shows how the match has ended, as `endMatch` found it.
class MatchSummary : public engine::Component {
 public:
  using Image = engine::ui::Image;
  using Text = engine::ui::Text;
  using Widget = engine::ui::Widget;

  static engine::Ref<MatchSummary> ms;

  /// The match is over.
  bool isMatchSummaryActive = false;
  MatchResult result;
  bool userBatedFirst = false;
  int rewardedCoins = 0;
  /// What the analytics call this screen.
  std::string currentScreen = "In-GameScreen";

  Widget& screenPanel = widget<Widget>("screenPanel");
  Widget& matchSummaryPanel = widget<Widget>("matchSummaryPanel");
  Widget& commonModePanel = widget<Widget>("commonModePanel");
  Widget& tutorialComplete = widget<Widget>("tutorialComplete");
  Image& matchResultTitle = widget<Image>("matchResultTitle");
  engine::ui::Sprite winTitle{"title/win"}, lostTitle{"title/lost"}, tieTitle{"title/tie"};
  engine::ui::Sprite qualificationTitle{"title/qualified"};
  /// Who won, and by how much.
  Text& resultLine = widget<Text>("resultLine");
  Widget& midPanelImage = widget<Widget>("midPanelImage");
  Image& rewardImage = widget<Image>("rewardImage");
  Widget& ticketRewardImageObj = widget<Widget>("ticketRewardImageObj");
  Image& ticketRewardImage = widget<Image>("ticketRewardImage");
  Image& bagImage = widget<Image>("bagImage");
  Widget& animatedConfetti = widget<Widget>("animatedConfetti");
  Widget& grayOutConfettiImage = widget<Widget>("grayOutConfettiImage");
  Widget& glowIcon = widget<Widget>("glowIcon");
  engine::ui::Button& rewardButton = widget<engine::ui::Button>("rewardButton");
  engine::ui::Button& BtnFBFollow = widget<engine::ui::Button>("BtnFBFollow");
  // The user's side first.
  std::vector<Image*> flags = widgets<Image>("flags");
  std::vector<Text*> sideNames = widgets<Text>("sideNames");
  /// What was earned.
  Text& matchSummary = widget<Text>("matchSummary");
  // At the end of a series or a tournament.
  Widget& trophyBadge = widget<Widget>("trophyBadge");
  Image& trophyIcon = widget<Image>("trophyIcon");
  Image& feather1 = widget<Image>("feather1");
  Image& feather2 = widget<Image>("feather2");
  Text& qualificationSummary = widget<Text>("qualificationSummary");
  std::vector<Table4x2InMatchSummary*> miniScoreCards;

  /// The match has ended: has it decided, and shows the summary of its mode. Further calls change nothing.
  void showMatchSummary();
  /// In its place after the first match of a new player.
  void showTutorialComplete();
  /// The summary of all matches without a result screen of their own.
  void showMatchSummary2();
  /// Sides, scores and result, without a reward.
  void showResult();
  void SetMatchResultUI(bool isTie, bool isWin);
  void GrayOutTrophyBadge();
  void updateMatchRewardUI(Wallet wallet);
  /// The opponent of a realtime match has gone: the user wins.
  void HandleOpponentLeftCase(std::string_view endReason);
  /// A tie counts.
  bool isUserWinCurrentMatch() const { return result.yourScore >= result.oppScore; }
  static int GetWinningStreak();
  /// Leaves the match.
  void hideMatchSummary();
  void nextButton();
  void OnClickFbFollow();

  bool IsWin() const { return result.isWin; }
  bool IsTie() const { return result.isTie; }

 private:
  void wake() override;

  void endTutorial();
  void showSeriesEnd(const MatchResult::SeriesEnd& series);
  bool needToShowTransition() const;
  void showMatchOver(const Innings& currentInnings);

  /// The row of cup, coins, tickets and bag.
  Widget& prizes = widget<Widget>("prizes");
};
