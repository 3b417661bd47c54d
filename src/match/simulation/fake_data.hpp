#pragma once

#include "engine/json.hpp"

namespace simulation {

/// The innings that set the target of a chase: its total, and plausible figures for the rows of its scorecard.
struct FakeData {
  int totalScored = 0;
  int totalOvers = 0;
  int wickets = 0;

  /// `target` is the one to chase: one more than was scored.
  void generateFakeData(int target, int overs, int wicketsLost);

  // Figures for the rows of the scorecard, which count from 0.
  int getBatsmanRunsScored(int index) const { return (4 - index) * (totalScored - 1) / 10; }
  int getBatsmanBallsPlayer(int index) const { return (4 - index) * (6 * totalOvers - 1) / 10; }
  int getBowlerWickets(int index) const;
  int getBowlerRunsGiven(int index) const;
  bool isBowlerMom() const;

  FIELDS(totalScored, totalOvers, wickets)
};

}  // namespace simulation
