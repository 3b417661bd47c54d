#pragma once

#include <string_view>

/// The mode being played. The names of the values are also names of mode records.
enum class GameModes : int {
  None,
  WTC,
  CustomTour,
  ZCL,
  KovaCareer,
  LiveEvent,
  TestMatch,
  Quick,
  Tournament,
  OneDayCT,
  T2oCT,
  TestMatchCT,
  T20,
  OneDay,
  KovaJourney,
  Auction,
  Multiplayer1vs1,
  MultiplayerPwF,
};
std::string_view nameOf(GameModes mode);

/// The kind of match within a mode: the user chases a set target, two limited-overs innings, or a Test.
enum class Mode : int { CHASETARGET, FULLGAME, TEST };
std::string_view nameOf(Mode mode);
