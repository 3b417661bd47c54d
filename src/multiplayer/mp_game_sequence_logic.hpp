#pragma once

#include "engine/ref.hpp"

namespace Kova::Multiplayer {

/// Keeps the two devices of a realtime match in step between the balls.
class MPGameSequenceLogic : public engine::Target {
 public:
  bool bowlerSelected = false;
  /// The field with which every innings starts.
  int defaultMultiPlayerFieldArrangement = 0;

  bool IsPlayerOnBattingTeam(int /*playerNumber*/) const { return false; }
  void WaitForBowlerSelection() {}
  void WaitForBatsmanSelection() {}
};

}  // namespace Kova::Multiplayer
