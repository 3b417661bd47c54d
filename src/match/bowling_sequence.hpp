#pragma once

#include <vector>

#include "engine/json.hpp"

/// A spell: each pair of bowling-order positions alternates `overlimit` times before the next pair takes over.
struct BowlingSession {
  int startIndex = 0;
  int endIndex = 0;
  int overlimit = 0;

  int arrLength() const;
  /// One bowling-order position for each over.
  std::vector<int> positions() const;

  FIELDS(startIndex, endIndex, overlimit)
  COMPUTED(arrLength())
};

/// A computer side's bowling rotation: spells in order, repeated when the innings runs longer.
struct BowlingSequence {
  std::vector<BowlingSession> bowlingSessions;

  std::vector<int> positions() const;
  /// The bowling-order position for an over; overs count from 1.
  int getBowlerIndex(int overNumber) const;

  FIELDS(bowlingSessions)
};

/// Serves modes whose rotation is missing or empty: positions 0 to 5 in turn.
struct StaticBowlingSequence {
  static const BowlingSequence bowlingSequence;
};
