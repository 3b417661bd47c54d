#pragma once

/// A kind of ground pick-up or catch. Only `Fld_PickType`, the animator's value for it, has an effect: the clips have
/// times of their own.
struct PickType {
  float pickAnimDuration = 0;
  int Fld_PickType = 0;
  float runUntilThisGap = 0;
  float startPickAnimationAtGap = 0;

  static const PickType normalPick, divePick, catchPick, rollingPick, slidePickAndThrow, slidePickAndThrowInner,
      runningPick, innerFRunningPick, outerFRunningPick;
};

// clang-format off
//                                                    duration type  gaps
inline constexpr PickType PickType::normalPick            {0.8f,  1, 0.5f, 0.5f};
inline constexpr PickType PickType::divePick              {1.2f,  2, 1,    8};
inline constexpr PickType PickType::catchPick             {1,     3, 0.5f, 0.5f};
inline constexpr PickType PickType::rollingPick           {0.8f,  4, 0.5f, 0.5f};
inline constexpr PickType PickType::slidePickAndThrow     {1,     5, 0.5f, 0.5f};
inline constexpr PickType PickType::runningPick           {1,     6, 0.5f, 0.5f};
inline constexpr PickType PickType::slidePickAndThrowInner{1,    11, 0.5f, 0.5f};
inline constexpr PickType PickType::innerFRunningPick     {1,    12, 0.5f, 0.5f};
inline constexpr PickType PickType::outerFRunningPick     {1,    13, 0.5f, 0.5f};
// clang-format on
