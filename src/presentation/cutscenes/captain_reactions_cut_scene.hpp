#pragma once

#include "engine/global.hpp"

/// What a fielding captain does about a ball.
struct CaptainReactions {
  static constexpr int LeftHandGesture = 0;
  static constexpr int RightHandGesture = 1;
  static constexpr int MissedShot = 2;
  static constexpr int BowlerAppeal = 3;
  static constexpr int TwoOrMoreRuns = 4;
};

/// The fielding captain's reaction to the last ball. Not built yet.
class CaptainReactionsCutScene {
 public:
  static inline engine::Global<CaptainReactionsCutScene> instance;

  /// One of `CaptainReactions`.
  int lastBallAction = 0;
};
