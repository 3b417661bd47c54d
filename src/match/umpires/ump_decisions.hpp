#pragma once

/// What an umpire can signal. His animator knows the signals by these numbers; from 101 on they are those of the umpire
/// at square leg.
struct UmpDecisions {
  static constexpr int IDLE = -1;
  static constexpr int SIX = 0;
  static constexpr int FOUR = 1;
  static constexpr int WIDE = 2;
  static constexpr int NO_BALL = 3;
  static constexpr int OUT = 4;
  static constexpr int FREE_HIT = 5;
  static constexpr int NOT_OUT = 6;
  // After a review.
  static constexpr int DRS_TURN_OUT = 7;
  static constexpr int DRS_TURN_NOT_OUT = 8;
  static constexpr int DRS_NO_CHANGE = 9;
  static constexpr int DRS_NO_CHANGE_NOT_OUT = -9;
  // The umpire asks the third umpire.
  static constexpr int DRS_THIRD_UMPIRE = 10;
  static constexpr int THIRD_UMPIRE = 11;
  static constexpr int LEG_UMPIRE_OUT = 101;
  static constexpr int LEG_UMPIRE_NOT_OUT = 102;
  static constexpr int LEG_THIRD_UMPIRE = 103;

  static constexpr bool isAtSquareLeg(int decision) { return decision > 100; }
};
