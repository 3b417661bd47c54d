#include "ballplay/temper.hpp"

#include <algorithm>
#include <array>
#include <span>

#include "engine/random.hpp"
#include "match/in_play.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "teams/player_info.hpp"

namespace Kova::Core::BattingSystem {

namespace {

struct Phase {
  float until;                   // as a share of the overs of an innings, or of a day
  std::array<float, 5> intents;  // percent of the balls
  float mistiming;               // metres at most
};

// clang-format off
constexpr float kResolve = 0.8f;
constexpr std::array<Intent, 5> kIntents{{
    {0.10f,  -4.2f, kResolve},  // block it
    {1.08f,  -2.1f, kResolve},  // push it along the ground
    {1.54f,   4.9f, kResolve},  // drive it hard
    {1.60f,  20.2f, kResolve},  // hit it over the ring
    {0.88f,  42.8f, kResolve},  // hit it over the rope
}};

//                         until  block    push   drive    ring    rope  mistiming
constexpr Phase kTwenty[]{{0.3f,  {    0, 73.5f,     0,    19,  7.5f}, 9.0f},
                          {0.75f, {    0,    53, 18.5f, 19.5f,     9}, 8.4f},
                          {1,     {    0,  1.5f, 57.5f,    23,    18}, 6.7f}};
constexpr Phase kOneDay[]{{0.2f,  {39.5f, 29.5f,    27,  1.5f,  2.5f}, 6.1f},
                          {0.8f,  {   20, 69.5f,  4.5f,     3,     3}, 7.9f},
                          {1,     {    5,     0, 76.5f,     9,  9.5f}, 7.3f}};
constexpr Phase kTest[]{  {0.22f, {   60,    20, 19.5f,     0,  0.5f}, 6.6f},
                          {0.89f, {57.5f,    25,    16,     0,  1.5f}, 6.6f},
                          {1,     {49.5f, 36.5f,    12,     0,     2}, 6.9f}};
// clang-format on

const Phase& phaseNow() {
  const int overs = Match::mmd->noOfOvers;
  using Phases = std::span<const Phase>;
  const Phases phases = isTestMatch() ? Phases(kTest) : overs > 20 ? Phases(kOneDay) : Phases(kTwenty);
  const float reached = static_cast<float>(Innings::instance->overManager->totalOvers()) / static_cast<float>(overs);
  const auto now = std::ranges::find_if(phases, [&](const Phase& phase) { return reached < phase.until; });
  return now == phases.end() ? phases.back() : *now;
}

}  // namespace

Intent drawIntent() {
  const Phase& phase = phaseNow();
  float drawn = engine::matchRandom().range(0.0f, 100.0f);
  for (std::size_t i = 0; i < kIntents.size(); ++i)
    if ((drawn -= phase.intents[i]) < 0) return kIntents[i];
  return kIntents.back();
}

float drawTimingError(const Common::PlayerInfo& batsman) {
  const float clumsiness = 1 + (80 - static_cast<float>(batsman.battingSkill)) / 200;
  // Swipes leave him less room on either side of the right moment.
  const float most = phaseNow().mistiming * clumsiness * (isJoystick() ? 1 : 0.72f);
  const float share = engine::matchRandom().range(-1.0f, 1.0f);
  return most * share * share * share;  // most balls are timed well
}

}  // namespace Kova::Core::BattingSystem
