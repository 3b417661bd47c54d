#pragma once

#include <string>

/// A way in which the keeper takes the ball; `timeToTrigger` seconds pass until it is in the gloves.
struct WK_CatchType {
  std::string animatorStateName;
  int catchNumber = 0;
  int catchPosVertical = 0;
  int catchPosHorizontal = 0;
  float distanceToTrigger = 0;
  float timeToTrigger = 0;

  static const WK_CatchType TestCatch, CenterMid, CenterLow, RightLow, RightMid, RightHigh, LeftLow, LeftMid, LeftHigh,
      RightDive, LeftDive, Blended;
  static const WK_CatchType* currentWKCatch;

  bool isDive() const { return this == &LeftDive || this == &RightDive; }
  bool IsTest() const { return catchNumber == 99; }
};
