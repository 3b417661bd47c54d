#pragma once

/// The animator's value for a kind of ground pick-up or catch.
struct PickType {
  int Fld_PickType = 0;

  static const PickType normalPick;
  static const PickType divePick;
  static const PickType catchPick;
  static const PickType rollingPick;
  static const PickType slidePickAndThrow;
  static const PickType slidePickAndThrowInner;
  static const PickType runningPick;
  static const PickType innerFRunningPick;
  static const PickType outerFRunningPick;
};

inline constexpr PickType PickType::normalPick{1};
inline constexpr PickType PickType::divePick{2};
inline constexpr PickType PickType::catchPick{3};
inline constexpr PickType PickType::rollingPick{4};
inline constexpr PickType PickType::slidePickAndThrow{5};
inline constexpr PickType PickType::slidePickAndThrowInner{11};
inline constexpr PickType PickType::runningPick{6};
inline constexpr PickType PickType::innerFRunningPick{12};
inline constexpr PickType PickType::outerFRunningPick{13};
