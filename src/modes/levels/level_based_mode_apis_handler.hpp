#pragma once

#include <string_view>

#include "core/game_request.hpp"
#include "engine/single.hpp"
#include "modes/levels/level_records.hpp"

/// Asks the game's server about the level career. A callback gets the record and the server's status, or no record and
/// the reason.
class LevelBasedModeApisHandler : public engine::Single<LevelBasedModeApisHandler> {
 public:
  template <class Record>
  using Callback = game_request::Callback<Record>;

  /// How often the player may try again before he is sent away.
  static constexpr int kTries = 3;
  int NoOfTries = kTries;
  bool isObjectiveCallRunning = false;
  bool isTrophiesDataCallRunning = false;
  bool isMatchResultCallRunning = false;

  void _getObjective(std::string_view version, Callback<Objectives> callback);
  void _getTrophiesData(std::string_view checkSum, Callback<LevelAndTrophiesData> callback);
  /// Covers the screen until it has ended, where somebody waits for it.
  void _updateMatchResultAPICall(MatchResultRequestForLBQuickMode qmr, std::string_view userID,
                                 std::string_view accessToken, Callback<LBQuickMatchResultResponse> callback,
                                 bool covers = true);

 private:
  void wake() override;
  template <class Record>
  void ask(game_request::Call call, bool& isRunning, Callback<Record> callback);
};
