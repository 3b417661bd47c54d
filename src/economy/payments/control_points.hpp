#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"

// The facts that decide a reward. They are part of its transaction record, so that the game's server calculates the
// same amount.

struct MatchEconomyControlPoints {
  /// 0: won, 1: lost, 2: tied.
  int result = 0;
  int matchMode = 0;
  int difficulty = 0;
  int noOfAutoplays = 0;
  int remainingWickets = 0;
  int oversCompleted = 0;
  int netRunRate = 0;
  int overRemaining = 0;
  int noOfBoundaries = 0;
  int noOfHattricks = 0;
  int noOfMaidenOvers = 0;
  bool isAllOut = false;
  bool isNoWicket = false;
  bool isFollowOn = false;
  FIELDS(result, matchMode, difficulty, noOfAutoplays, remainingWickets, oversCompleted, netRunRate, overRemaining,
         noOfBoundaries, noOfHattricks, noOfMaidenOvers, isAllOut, isNoWicket, isFollowOn)
};

struct TournamentEconomyControlPoints {
  std::string name;
  bool hasWon = false;
  bool isGroupWin = false;
  std::vector<bool> stagesWon;
  int overLimitIndex = 0;
  int standingPlace = 0;
  FIELDS(name, hasWon, isGroupWin, stagesWon, overLimitIndex, standingPlace)
};

struct CustomTourEconomyControlPoints {
  int totalMatches = 0;
  int matchesLost = 0;
  bool hasWon = false;
  FIELDS(totalMatches, matchesLost, hasWon)
};
