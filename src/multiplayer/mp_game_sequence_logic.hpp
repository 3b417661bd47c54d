#pragma once

#include <string>

#include "multiplayer/match_records.hpp"

namespace Kova::Multiplayer {

/// Tells which player's team bats, and exchanges the chosen batsmen and bowlers.
class MPGameSequenceLogic {
 public:
  static bool IsPlayerOnBattingTeam(int playerno);

  /// The two batsmen at the wickets.
  static BatsmanSelected batsmen();
  /// Sends in the batsmen of a `BatsmanSelected`. An unknown one is replaced by the next in the batting order.
  static void SetBatsman(const std::string& json);

  /// The key of the bowler of this over.
  static std::string bowler();
  /// Sets the bowler of this over. One who may not bowl is replaced by the next in order.
  static void SetBowler(const std::string& key);

  // Add the choice of a player to the next cutscenes.
  static void AddBatsmanSelectCutscene();
  static void AddBowlerSelectCutscene();
};

}  // namespace Kova::Multiplayer
