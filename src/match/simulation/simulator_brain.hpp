#pragma once

#include <optional>
#include <vector>

namespace simulation {

/// Draws the outcomes of a simulated stretch so that it reaches the planned runs and wickets.
class SimulatorBrain {
 public:
  /// The plan of the latest stretch.
  static std::optional<SimulatorBrain> sb;
  /// Plans a new stretch.
  static void Set(int runs, int balls, int wicketsToDrop) { sb = SimulatorBrain{runs, balls, wicketsToDrop}; }

  /// 0, 1, 2, 3, 4 or 6 runs, or -1 for a wicket. Beyond the plan all balls are dots.
  int pickNext();

  int runs = 0;
  int balls = 0;
  int wicketsToDrop = 0;
  /// Runs an over that are still needed.
  float requiredRunRate = 0;
  int runsGiven = 0;
  int ballsCount = 0;
  int wicketsFallen = 0;
};

/// Usual runs and wickets an over, by the length of a match in overs; for a Test, by that of a day.
struct SimulationTargets {
  /// A piecewise linear table.
  struct Sampler1D {
    /// In rising order, one for each of `outputValues`.
    std::vector<float> inputKeys;
    std::vector<float> outputValues;

    float getValue(float key) const;
    void setKeyValuePairs(std::vector<float> keys, std::vector<float> values);
  };

  /// Runs an over.
  static const Sampler1D runRateBowlingWRTDayOvers;
  /// Wickets an over.
  static const Sampler1D fowRateWRTDayOvers;
};

}  // namespace simulation
