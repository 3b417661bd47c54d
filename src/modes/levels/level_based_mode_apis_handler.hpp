#pragma once

#include <string_view>

#include "core/requests/game_request.hpp"
#include "engine/single.hpp"
#include "modes/levels/level_records.hpp"

/// Sends the level career's requests to the game's server. A callback gets the record and the server's status, or no
/// record and the reason.
class LevelBasedModeApisHandler : public engine::Single<LevelBasedModeApisHandler> {
 public:
  template <class Record>
  using Callback = game_request::Callback<Record>;

  /// How often the player may repeat failed requests before being told to come back later.
  static constexpr int kTries = 3;
  int NoOfTries = kTries;
  bool isObjectiveCallRunning = false;
  bool isTrophiesDataCallRunning = false;
  bool isMatchResultCallRunning = false;

  void _getObjective(std::string_view version, Callback<Objectives> callback);
  void _getTrophiesData(std::string_view checkSum, Callback<LevelAndTrophiesData> callback);
  /// Sends a won level. With `covers`, a loading screen covers the game until the answer is there.
  void _updateMatchResultAPICall(MatchResultRequestForLBQuickMode qmr, std::string_view userID,
                                 std::string_view accessToken, Callback<LBQuickMatchResultResponse> callback,
                                 bool covers = true);

 private:
  void wake() override;
  template <class Record>
  void ask(game_request::Call call, bool& isRunning, Callback<Record> callback);
};
