#pragma once

#include <string>
#include <string_view>

#include "cards/card_records.hpp"
#include "engine/single.hpp"

/// What the server's answer means for the player.
enum class PvPResultStatus { NA, WIN, WIN_PROMOTED, LOSE, LOSE_DEMOTED, TIE };

/// Posts the result of a match with cards, and shows in the summary what it has earned. It belongs to the match's
/// scene.
class PvpResultScreen : public engine::Single<PvpResultScreen> {
 public:
  enum class PvpGameScreen { NA, RESULT, STORE, MATCHMAKING };

  PvpGameScreen currentScreen = PvpGameScreen::NA;
  PvPResultStatus resultStatus = PvPResultStatus::NA;
  /// The player's league before the match.
  std::string currentLeague;
  PvpMatchResultResponseDataReward matchResult;
  MatchResultRequest matchResultRequest;

  void GoToResultScreen();
  /// Builds `matchResultRequest` from the match's figures.
  void CreateMatchResultRequest();
  void UpdateMatchResultCall();
  /// Stores the result on this device. The next call that can carry it takes it along.
  void SaveResultToPost();
  void GoToDashboard();

  // Work out what the server's answer means, and show it.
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
