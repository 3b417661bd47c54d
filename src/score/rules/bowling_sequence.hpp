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
  std::vector<int> calculateSessionArray() const;
  static std::vector<BowlingSession> deepClone(const std::vector<BowlingSession>& oriArr) { return oriArr; }

  FIELDS(startIndex, endIndex, overlimit)
  COMPUTED(arrLength())
};

/// A computer side's bowling rotation: spells in order, repeated when the innings runs longer.
struct BowlingSequence {
  std::vector<BowlingSession> bowlingSessions;

  /// The positions of all spells.
  std::vector<int> calculateSequence() const;
  /// The bowling-order position for an over; overs count from 1.
  int getBowlerIndex(int overNumber) const;

  BowlingSequence deepClone() const { return {BowlingSession::deepClone(bowlingSessions)}; }
  static std::vector<BowlingSequence> deepCloneArray(const std::vector<BowlingSequence>& rotations) {
    return rotations;
  }

  FIELDS(bowlingSessions)
};

/// The rotation for modes that have none: positions 0 to 5 in turn.
struct StaticBowlingSequence {
  static const BowlingSequence bowlingSequence;
};
