#pragma once

#include "core/forward.hpp"
#include "engine/json.hpp"

namespace Kova::Multiplayer {

/// The result of a ball as the batting side's device has computed it. It counts for both devices.
struct MpBallLoopResult {
  /// The umpire's decision: -1 none, 0 six, 1 four, 2 wide, 4 wicket.
  int umpDecisions = -1;
  /// A value of `OUT_TYPE`.
  int outType = 0;
  /// The key of the batsman who is out.
  engine::json::Text outPlayer;
  bool noball = false;
  int runs = 0;
  bool isNotRunOut = false;
  bool Freehit = false;
  bool isHitByLeg = false;
  /// True for any wide, also one that reached the boundary.
  bool isWide = false;
  /// True if the batsmen change ends after a run-out.
  bool swapBatsmenCrossedInRunout = false;
  FIELDS(umpDecisions, outType, outPlayer, noball, runs, isNotRunOut, Freehit, isHitByLeg, isWide,
         swapBatsmenCrossedInRunout)

  static MpBallLoopResult of(const Core::Common::BallChar& ball);
  bool isSound() const;
  /// Writes this result into the record of a ball, but not who is out.
  void writeTo(Core::Common::BallChar& ball) const;
  /// Gives the ball in play this result. Only after the ball is dead.
  void ApplyBall() const;

  bool operator==(const MpBallLoopResult&) const = default;
};

}  // namespace Kova::Multiplayer
