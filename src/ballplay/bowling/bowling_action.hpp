#pragma once

#include <array>
#include <string>

#include "engine/maths.hpp"

/// How one kind of bowler runs up and lets the ball go. `currentAction` is the one in use.
struct BowlingAction {
  std::string actionName;
  int Animator_BL_BowlingAction = 0;
  // Where the bowler's run-up begins, on the right and on the left side of the stumps.
  engine::vec3 startPositionRightSide{0};
  engine::vec3 startPositionLeftSide{0};
  float readyToFieldDelta = 0;  // metres that the bowler runs on before he can field
  float animationLength = 0;
  float preDelay = 0;
  engine::vec3 releasePositionRightSide{0};
  engine::vec3 releasePositionLeftSide{0};

  /// The animator's state for the run-up. The state for the release has the same name with "Left" behind it.
  const std::string& animationStateName() const { return actionName; }
  /// `side` is above 0 for the right side of the stumps.
  engine::vec3 getReleasePosition(float side) const;

  static BowlingAction* currentAction;
  static BowlingAction fastRight, sfastRight, fastLeft, sfastLeft, spinLeftLeg, spinLeftOff, spinRightLeg, spinRightOff;
  static const std::array<BowlingAction*, 8> all;

  /// Takes the points of release from the pitch's anchors.
  static void InitialiseActions();
};
