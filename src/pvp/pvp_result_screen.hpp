#pragma once

#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "pvp/card_records.hpp"

/// What the server says of a match with cards.
enum class PvPResultStatus { NA, WIN, WIN_PROMOTED, LOSE, LOSE_DEMOTED, TIE };

/// Posts the result of a match with cards, and has the summary show what it has earned. It lives in the match's scene.
class PvpResultScreen : public engine::Single<PvpResultScreen> {
 public:
  enum class PvpGameScreen { NA, RESULT, STORE, MATCHMAKING };

  PvpGameScreen currentScreen = PvpGameScreen::NA;
  PvPResultStatus resultStatus = PvPResultStatus::NA;
  /// Before the match.
  std::string currentLeague;
  PvpMatchResultResponseDataReward matchResult;
  MatchResultRequest matchResultRequest;

  void GoToResultScreen();
  /// From the match's figures.
  void CreateMatchResultRequest();
  void UpdateMatchResultCall();
  /// It goes with the next call that can carry it.
  void SaveResultToPost();
  void GoToDashboard();

  // What the server's answer means.
  void SetResultStatus();
  void UpdateMatchReward();
  void UpdateLeagueReward();
  void UpdateResultUI();
  static void SetLeague(std::string_view leagueName);

  void NextMatchCallback();

 private:
  void start() override;
  void takeReply(const PvpMatchResultResponseDataReward& reply);
  void payReward();
};
