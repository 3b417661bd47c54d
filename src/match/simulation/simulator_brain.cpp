#include "match/simulation/simulator_brain.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <numeric>

#include "core/debugging/my_debug.hpp"
#include "engine/random.hpp"

namespace simulation {

std::optional<SimulatorBrain> SimulatorBrain::sb;

using Sampler1D = SimulationTargets::Sampler1D;
const Sampler1D SimulationTargets::runRateBowlingWRTDayOvers{{10, 20, 50, 60, 90}, {8, 7.95f, 5.18f, 4.9f, 3.3f}};
const Sampler1D SimulationTargets::fowRateWRTDayOvers{{10, 20, 50, 60, 90}, {0.35f, 0.24f, 0.14f, 0.14f, 0.095f}};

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

/// What comes of a hundred balls at one run rate, as in matches that are played.
struct Pace {
  std::array<float, 6> balls;  // of `kRuns` each

  float runsAnOver() const;
};
constexpr std::array kRuns{0, 1, 2, 3, 4, 6};
// clang-format off
constexpr std::array<Pace, 6> kPaces{{{{100,  0,  0,   0,    0,    0}},
                                      {{ 73, 15.5f, 4, 0.8f, 6.2f, 0.5f}},
                                      {{ 51, 33,  6,   0.4f, 8,    1.6f}},
                                      {{ 38, 35,  8,   0.4f, 13,   5.6f}},
                                      {{ 32, 34,  9.5f, 0.2f, 14.3f, 10}},
                                      {{ 28, 24,  9,   0,    20,   19}}}};
// clang-format on

float Pace::runsAnOver() const { return 0.06f * std::inner_product(balls.begin(), balls.end(), kRuns.begin(), 0.0f); }

int drawRuns(float rate) {
  const auto above = std::ranges::lower_bound(kPaces, rate, {}, &Pace::runsAnOver);
  const Pace& to = above == kPaces.end() ? kPaces.back() : *above;
  const Pace& from = above == kPaces.begin() || above == kPaces.end() ? to : *std::prev(above);
  const float way = &from == &to ? 0 : (rate - from.runsAnOver()) / (to.runsAnOver() - from.runsAnOver());
  float drawn = engine::matchRandom().range(0.0f, 100.0f);
  std::size_t i = 0;
  while (i + 1 < kRuns.size() && (drawn -= std::lerp(from.balls[i], to.balls[i], way)) >= 0) ++i;
  return kRuns[i];
}

}  // namespace

int SimulatorBrain::pickNext() {
  if (ballsCount >= balls) {
    MyDebug::_log("ALREADY COMPLETED THE SIMULATION", ballsCount == balls ? " :: DIVIDE BY 0 ERROR" : "");
    return 0;
  }
  const auto left = static_cast<float>(balls - ballsCount);
  requiredRunRate = static_cast<float>(runs - runsGiven) / left * 6;
  // The plan is no timetable: the last ball of an over need not make up for the others.
  const float planned = 6 * static_cast<float>(runs) / static_cast<float>(balls);
  int result = drawRuns(std::lerp(planned, requiredRunRate, 0.3f));
  runsGiven += result;
  // Wickets come from dot balls. With the usual share of these, all balls of a stretch are about equally dangerous.
  constexpr float kDots = 0.4f;
  const float chance = static_cast<float>(wicketsToDrop - wicketsFallen) / (kDots * left);
  if (result == 0 && engine::matchRandom().value() < chance) {
    ++wicketsFallen;
    result = -1;
  }
  ++ballsCount;
  return result;
}

}  // namespace simulation
