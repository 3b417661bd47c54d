#pragma once

#include <string>

#include "multiplayer/match_records.hpp"

namespace Kova::Multiplayer {

/// Which player's side does what in a realtime match, and whom it has sent in.
class MPGameSequenceLogic {
 public:
  static bool IsPlayerOnBattingTeam(int playerno);

  /// The two who are in.
  static BatsmanSelected batsmen();
  /// A `BatsmanSelected`. One whom nobody knows leaves his place to the next of the order.
  static void SetBatsman(const std::string& json);

  /// The key of whoever bowls this over.
  static std::string bowler();
  /// Where he may not bowl, the next of the order does.
  static void SetBowler(const std::string& key);

  // The choice comes with the next cutscenes.
  static void AddBatsmanSelectCutscene();
  static void AddBowlerSelectCutscene();
};

}  // namespace Kova::Multiplayer
