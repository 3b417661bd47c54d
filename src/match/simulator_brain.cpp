#include "match/simulator_brain.hpp"

#include <algorithm>
#include <array>
#include <cmath>

#include "core/my_debug.hpp"
#include "engine/at.hpp"
#include "engine/random.hpp"

namespace simulation {

std::optional<SimulatorBrain> SimulatorBrain::sb;

using Sampler1D = SimulationTargets::Sampler1D;
const Sampler1D SimulationTargets::runRateBowlingWRTDayOvers{{10, 20, 50, 90}, {8.2f, 7.12f, 5.1f, 3.2f}};
const Sampler1D SimulationTargets::fowRateWRTDayOvers{{10, 20, 50, 90}, {1.0f, 0.5f, 0.2f, 0.1111f}};

float Sampler1D::getValue(float key) const {
  const auto above = std::ranges::lower_bound(inputKeys, key);
  if (above == inputKeys.begin()) return outputValues.front();
  if (above == inputKeys.end()) return outputValues.back();
  const auto i = static_cast<std::size_t>(above - inputKeys.begin());
  const float t = (key - inputKeys[i - 1]) / (inputKeys[i] - inputKeys[i - 1]);
  return std::lerp(outputValues[i - 1], outputValues[i], t);
}

void Sampler1D::setKeyValuePairs(std::vector<float> keys, std::vector<float> values) {
  inputKeys = std::move(keys);
  outputValues = std::move(values);
}

namespace {

/// Runs by the rate that is still needed: the first row up to 3 an over, the last from 14.
constexpr std::array<std::array<int, 10>, 12> runPicker{{
    {1, 0, 0, 1, 0, 0, 0, 1, 2, 0},
    {1, 0, 0, 1, 0, 0, 0, 1, 2, 0},
    {1, 0, 2, 2, 0, 1, 0, 0, 4, 0},
    {1, 0, 2, 2, 0, 1, 0, 0, 4, 6},
    {0, 3, 1, 0, 2, 1, 0, 0, 4, 6},
    {1, 0, 6, 0, 2, 4, 1, 0, 0, 6},
    {6, 6, 1, 0, 4, 4, 1, 0, 2, 6},
    {3, 0, 0, 6, 2, 6, 0, 0, 4, 6},
    {6, 0, 1, 4, 0, 6, 0, 1, 4, 6},
    {6, 0, 1, 4, 0, 6, 0, 1, 4, 6},
    {6, 0, 1, 4, 0, 6, 0, 1, 4, 6},
    {6, 0, 1, 4, 0, 6, 0, 1, 4, 6},
}};

}  // namespace

int SimulatorBrain::pickNext() {
  if (ballsCount >= balls) {
    MyDebug::_log("ALREADY COMPLETED THE SIMULATION", ballsCount == balls ? " :: DIVIDE BY 0 ERROR" : "");
    return 0;
  }
  const auto left = static_cast<float>(balls - ballsCount);
  requiredRunRate = static_cast<float>(runs - runsGiven) / left * 6;
  const auto row = static_cast<std::size_t>(std::clamp(static_cast<int>(std::lrint(requiredRunRate)) - 3, 0, 11));
  int result = engine::at(runPicker[row], engine::matchRandom().range(0, 10));
  runsGiven += result;
  // Wickets come from dot balls, and late: once there is one to fall in less than ten balls.
  if (result == 0 && wicketsFallen != wicketsToDrop &&
      static_cast<float>(wicketsToDrop - wicketsFallen) / left > 0.1f) {
    ++wicketsFallen;
    result = -1;
  }
  ++ballsCount;
  return result;
}

}  // namespace simulation
