#pragma once

#include <memory>

#include "contests/cash_league_api_handler.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/lists.hpp"

/// Shows a contest: its task, its prizes and its leaderboard. The contest's match starts from here.
class ZCLContestInfoPanel : public engine::Single<ZCLContestInfoPanel> {
 public:
  std::shared_ptr<LiveActiveContest> contest;

  void Set(const std::shared_ptr<LiveActiveContest>& shown);
  void showLeaderboardPanel();
  void hideLeaderboardPanel();
  bool isLeaderboardOut() const { return leaderboardPanel.isShown(); }
  void onClickPlayButton();

  /// Makes the next opening of this contest fetch its leaderboard again.
  static void forgetBoard(int contestID);

 private:
  engine::Routine countDown();
  void showRules();

  void InitLeaderboardData(bool isRetry);
  std::shared_ptr<CashLeagueLeaderboard> cachedBoard() const;
  void fetchGuarded();
  void fetchBoard();
  void useBoard(const std::shared_ptr<CashLeagueLeaderboard>& board);
  void takeBoard(const std::shared_ptr<CashLeagueLeaderboard>& board);
  void tellFailure(const ZCLError& error);
  void initData(const CashLeagueLeaderboard& board);
  void showError();

  Text& Txt_title = widget<Text>("title");
  Text& Txt_contestRules = widget<Text>("contestRules");
  Text& Txt_yourRank = widget<Text>("yourRank");
  Text& Txt_bestScore = widget<Text>("bestScore");
  Text& endsIn = widget<Text>("endsIn");
  Text& Txt_timeCounter = widget<Text>("timeCounter");
  Text& Txt_expired = widget<Text>("expired");
  Text& Txt_PrizePool = widget<Text>("prizePool");
  Image& userFlagImage = widget<Image>("userFlagImage");
  Image& oppoFlagImage = widget<Image>("oppoFlagImage");
  Image& IMG_Campaign = widget<Image>("IMG_Campaign");
  Button& BTN_Leaderboard = widget<Button>("leaderboardButton");
  Button& BTN_Play = widget<Button>("next");
  Widget& prizes = widget<Widget>("prizes");
  Scroll& prizePoolContent = widget<Scroll>("prizePoolContent");
  Widget& leaderboardPanel = widget<Widget>("leaderboardPanel");
  Scroll& leaderboardContent = widget<Scroll>("leaderboardContent");
  Text& equalScores = widget<Text>("equalScores");
  Widget& userLeaderboardData = widget<Widget>("userLeaderboardData");
  Widget& noLeaderboardobject = widget<Widget>("noLeaderboardobject");
  Widget& loadingObj = widget<Widget>("loadingObj");
  Widget& errorObj = widget<Widget>("errorObj");
  engine::RoutineHandle counting_, fetching_;
  /// The player has asked again after a failure.
  bool errorCall = false;
};
