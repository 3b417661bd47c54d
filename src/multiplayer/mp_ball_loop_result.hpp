#pragma once

#include <string>

#include "engine/json.hpp"

namespace Kova::Core::Common {
struct BallChar;
}

namespace Kova::Multiplayer {

/// What has come of a ball on the batting side's device, which counts for both.
struct MpBallLoopResult {
  /// -1 for none, 0 a six, 1 a four, 2 a wide, 4 a wicket.
  int umpDecisions = -1;
  /// As `OUT_TYPE`.
  int outType = 0;
  /// The key of who is out.
  engine::json::Text outPlayer;
  bool noball = false;
  int runs = 0;
  bool isNotRunOut = false;
  bool Freehit = false;
  bool isHitByLeg = false;
  /// Also one that reached the boundary.
  bool isWide = false;
  /// After a run-out the batsmen change ends.
  bool swapBatsmenCrossedInRunout = false;
  FIELDS(umpDecisions, outType, outPlayer, noball, runs, isNotRunOut, Freehit, isHitByLeg, isWide,
         swapBatsmenCrossedInRunout)

  static MpBallLoopResult of(const Core::Common::BallChar& ball);
  bool isSound() const;
  /// The ball in play becomes what this says. It must be dead.
  void ApplyBall() const;

  bool operator==(const MpBallLoopResult&) const = default;
};

}  // namespace Kova::Multiplayer
