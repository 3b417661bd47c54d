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
    {0.08f,  5,    kResolve},  // block it
    {0.23f,  5,    kResolve},  // nudge it for a single
    {1.17f, -7.4f, kResolve},  // push it along the ground
    {1.55f,  2.2f, kResolve},  // drive it hard
    {1.52f, 15.2f, kResolve},  // hit it over the ring
    {0.80f, 45,    kResolve},  // hit it over the rope
}};

//                         until   block nudge push   drive  ring   rope    mistiming
constexpr Phase kTwenty[]{{0.3f,  { 0,    0,   30,    60.5f,  0,     9.5f}, 9.3f},
                          {0.75f, { 0,    3,    0,    86,     0,    11},    8.6f},
                          {1,     { 0,    0,   28.5f, 28,    24,    19.5f}, 6.3f}};
constexpr Phase kOneDay[]{{0.2f,  {36,    0,   48,     7,     7.4f,  1.6f}, 7.1f},
                          {0.8f,  { 0,   25,   68.5f,  0,     3.8f,  2.7f}, 7.3f},
                          {1,     { 7,    1,   49.5f,  9.5f, 24,     9},    6.8f}};
constexpr Phase kTest[]{  {0.22f, {55,    0,   42,     0,     2.5f,  0.5f}, 7.2f},
                          {0.89f, { 2,   58,   38.5f,  0,     0.4f,  1.1f}, 6},
                          {1,     { 0,   51,   46,     0,     1,     2},    6.6f}};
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
