#pragma once

#include <vector>

namespace simulation {

/// Draws the outcomes of a simulated stretch so that it reaches the planned runs and wickets.
class SimulatorBrain {
 public:
  SimulatorBrain(int runs, int balls, int wicketsToDrop) : runs(runs), balls(balls), wicketsToDrop(wicketsToDrop) {}

  /// 0, 1, 2, 3, 4 or 6 runs, or -1 for a wicket. Beyond the plan all balls are dots.
  int pickNext();

  int runs;
  int balls;
  int wicketsToDrop;
  /// Runs an over that are still needed.
  float requiredRunRate = 0;
  int runsGiven = 0;
  int ballsCount = 0;
  int wicketsFallen = 0;
};

/// A piecewise linear table.
struct Sampler1D {
  std::vector<float> inputKeys;
  std::vector<float> outputValues;

  float getValue(float key) const;
};

/// Rates by the overs of a day or match.
struct SimulationTargets {
  /// Runs an over when the opponent bats.
  static const Sampler1D runRateBowlingWRTDayOvers;
  /// Wickets an over.
  static const Sampler1D fowRateWRTDayOvers;
};

}  // namespace simulation
