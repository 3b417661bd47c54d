#pragma once

#include <vector>

#include "contests/cash_league_api_handler.hpp"
#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The end of a contest's innings: shows its score, and the place on the leaderboard when the server has answered.
class ZCLResultScreen : public engine::Single<ZCLResultScreen> {
 public:
  void AssignResultScreen();
  void PushZCLScore();
  void getZCLScorePOstApiCall();
  void ZCLScorePostApiCall();
  void initData(const CashLeagueScorePost& reply);
  void AssignUserRankProfile(const CashLeagueScorePost& reply);
  static void CheckShare(const std::vector<LeaderboardUserData>& userRows);
  void everyUpdate();
  void infoBttnOnClick();
  void infoCloseBttnOnClick() { infoPanelObject.hide(); }

 private:
  void wake() override { AssignResultScreen(); }
  engine::Routine awaitAnswer();
  void take(const std::shared_ptr<CashLeagueScorePost>& reply);

  int currentContestScore = 0;
  Image& campaignImage = widget<Image>("campaignImage");
  Text& userYourScoreText = widget<Text>("yourScore");
  Text& campaignName = widget<Text>("campaignName");
  Text& contestEndsInText = widget<Text>("contestEndsIn");
  Text& Txt_timeCounter = widget<Text>("timeCounter");
  Widget& playAgainBtn = widget<Widget>("playAgain");
  // Three of each: the place above, the player, the place below.
  std::vector<Widget*> userDataInLeaderBoard = widgets<Widget>("userData");
  std::vector<Widget*> NoRecordImage = widgets<Widget>("noRecord");
  std::vector<Text*> nameText = widgets<Text>("userName"), scoreText = widgets<Text>("userScore"),
                     rankText = widgets<Text>("userRank"), winningAmountText = widgets<Text>("winningAmount");
  Text& aheadText = widget<Text>("ahead");
  Widget& userCanWinText = widget<Widget>("userCanWin");
  Widget& leaderboardContent = widget<Widget>("leaderboardContent");
  Widget& noLeaderBoardData = widget<Widget>("noLeaderBoardData");
  Widget& infoPanelObject = widget<Widget>("infoPanel");
  Widget& infoPrizeContent = widget<Widget>("infoPrizeContent");
};

/// The buttons of the result: back to the contests, or the same contest again.
class BattingOnlyResultScreen : public engine::Component {
 public:
  void onClickhomeBtn();
  void onClickPlayAgain();
  void answerBackKey();

 private:
  Button& home = widget<Button>("home");
};
