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
  std::array<float, 6> intents;  // percent of the balls
  float mistiming;               // metres at most
};

constexpr float kResolve = 0.8f;

// The figures are fitted together with the depths of the fields, the outfield and the time that a throw takes:
// `./play --matches 200 --overs 20` shows what a change does.
// clang-format off
constexpr std::array<Intent, 6> kIntents{{
    {0.09f,  4,    kResolve},  // block it
    {0.25f,  4,    kResolve},  // nudge it for a single
    {1.17f, -1.2f, kResolve},  // push it along the ground
    {1.76f,  4.7f, kResolve},  // drive it hard
    {1.76f, 20,    kResolve},  // hit it over the ring
    {0.86f, 46,    kResolve},  // hit it over the rope
}};

//                         until   block  nudge  push   drive  ring   rope    mistiming
constexpr Phase kTwenty[]{{0.3f,  { 0,     0,    73,     7,    12.5f,  7.5f}, 9.3f},
                          {0.75f, { 0,     3.5f, 63,    11.5f, 13.5f,  8.5f}, 8.1f},
                          {1,     { 0,     0,     0,    67,    16.5f, 16.5f}, 7.1f}};
constexpr Phase kOneDay[]{{0.2f,  {50,     0,    16,    32.3f,  0,     1.7f}, 6.2f},
                          {0.8f,  { 0,    45,    48.5f,  0,     4,     2.5f}, 7.6f},
                          {1,     { 6,     0,     0,    78,     8.5f,  7.5f}, 7.4f}};
constexpr Phase kTest[]{  {0.22f, {55,     8,    28,     8.5f,  0,     0.5f}, 6.7f},
                          {0.89f, { 4,    65,    27.5f,  0,     2.5f,  1},    6.1f},
                          {1,     { 5,    56,    36,     0,     1.5f,  1.5f}, 6.7f}};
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
  const float clumsiness = 1 + (80 - static_cast<float>(batsman.battingSkill)) / 260;
  // Swipes leave him less room on either side of the right moment.
  const float most = phaseNow().mistiming * clumsiness * (isJoystick() ? 1 : 0.72f);
  const float share = engine::matchRandom().range(-1.0f, 1.0f);
  return most * share * share * share;  // most balls are timed well
}

}  // namespace Kova::Core::BattingSystem
