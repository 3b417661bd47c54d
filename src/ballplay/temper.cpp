#include "ballplay/temper.hpp"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <span>

#include "engine/random.hpp"
#include "fielding/player.hpp"
#include "match/in_play.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over.hpp"
#include "match/over_management.hpp"
#include "match/player_data.hpp"
#include "match/team.hpp"
#include "teams/player_info.hpp"

namespace Kova::Core::BattingSystem {

namespace {

// `./play --matches 200 --overs 20` shows what a change does; the depth of the ring and the time that a throw takes
// decide how many singles there are.
// clang-format off
constexpr std::array<Intent, 4> kIntents{{
    //                 force  launch          mistiming: the harder he swings, the more he misses
    {SHOT_TYPE::BLOCK, 1,    {0,     1},     1.2f},
    {SHOT_TYPE::DRIVE, 0.5f, {0.3f,  0.7f},  1.85f},  // pushed for a single
    {SHOT_TYPE::DRIVE, 1,    {0.45f, 0.75f}, 2.15f},
    {SHOT_TYPE::LOFT,  1,    {0.8f,  1},     2.7f},
}};
/// How much more often each comes the more he is urged.
constexpr std::array<float, 4> kBoldness{-1, -0.5f, 0.3f, 1};

struct Phase {
  float until;                   // as a share of the overs of an innings, or of a day
  std::array<float, 4> intents;  // percent of the balls
  float hesitation;              // seconds that he looks before he runs
};
//                         until   block push drive loft  hesitation
constexpr Phase kTwenty[]{{0.3f,  { 6,    0,  80,   14},  0.5f},
                          {0.75f, { 0,   32,  56,   12},  0.1f},
                          {1,     { 0,   22,  46,   32},  0}};
constexpr Phase kOneDay[]{{0.2f,  {42,    0,  56.5f, 1.5f}, 0.6f},
                          {0.8f,  {23,   39,  36,    2},    0.5f},
                          {1,     { 0,   39,  52,    9},    0.3f}};
constexpr Phase kTest[]{  {0.22f, {61,    5,  34,    0},  0.3f},
                          {0.89f, {49,   20,  30,    1},  0.3f},
                          {1,     {45,   22,  31,    2},  0.3f}};

struct Format {
  std::span<const Phase> phases;
  float runRate;  // an over, that a chase can keep up
  float wickets;  // that usually fall
  float turning;  // seconds that a second or third run needs: the shorter the match, the more men guard the boundary
};
constexpr Format kFormats[]{{kTwenty, 10.2f, 6, 3.4f}, {kOneDay, 5, 8, 2.95f}, {kTest, 3.3f, 10, 2.65f}};
// clang-format on

const Format& format() { return kFormats[isTestMatch() ? 2 : Match::mmd->noOfOvers > 20 ? 1 : 0]; }

/// The share of the overs that is bowled.
float progress() {
  const OverManagement& scorer = *Innings::instance->overManager;
  const int balls = scorer.totalOvers() * 6 + scorer.currentOver->getCountableDeliveries();
  return static_cast<float>(balls) / static_cast<float>(Match::mmd->noOfOvers * 6);
}

const Phase& phase() {
  const auto phases = format().phases;
  const float reached = progress();
  const auto now = std::ranges::find_if(phases, [reached](const Phase& each) { return reached < each.until; });
  return now == phases.end() ? phases.back() : *now;
}

float oversLeft() { return static_cast<float>(Match::mmd->noOfOvers) * std::max(0.01f, 1 - progress()); }

/// How the rate that a chase needs compares with the usual one; 1 where nothing is chased.
float neededRate() {
  const Match& match = *Match::mmd;
  const bool isChase = match.gameMode->mode == Mode::CHASETARGET || !Innings::instance->isFirstInnings();
  if (isTestMatch() || !isChase) return 1;
  return std::clamp(static_cast<float>(match.runsNeeded()) / oversLeft() / format().runRate, 0.85f, 1.6f);
}

/// A good day for batsmen is above 0, of at most 1. It lasts for the match, also after that was left.
float day() { return engine::Random(Match::mmd->seed).range(-1.0f, 1.0f); }

/// From 0 for a new batsman to 1.
float settled() { return std::min(1.0f, static_cast<float>(striker().data->ballsFaced()) / 20); }

/// Above 0 where the bowler is the better man.
float outplayed() {
  const int bowling = Innings::instance->bowlingTeam->currentBowler->data->info->bowlingSkill;
  return static_cast<float>(bowling - striker().data->info->battingSkill) / 55;
}

/// The same, but 0 for the better man.
float outclassed() { return std::max(0.0f, outplayed()); }

/// Above 0 he dares more than is usual at this time of an innings.
float urge() {
  const float hitsOut = outclassed();  // who cannot stay anyhow
  if (isTestMatch()) return hitsOut;
  const float usuallyOut = format().wickets * std::pow(progress(), 1.3f);
  const float spareWickets = usuallyOut - static_cast<float>(Innings::instance->wicketsFallen);
  return hitsOut + settled() - 0.5f + 0.8f * day() + 0.15f * spareWickets + 1.5f * std::log(neededRate());
}

}  // namespace

Intent drawIntent() {
  std::array<float, 4> weights = phase().intents;
  for (const float urged = urge(); float& weight : weights)
    weight *= std::exp(urged * kBoldness[static_cast<std::size_t>(&weight - weights.data())]);
  float drawn = engine::matchRandom().range(0.0f, std::accumulate(weights.begin(), weights.end(), 0.0f));
  std::size_t i = 0;
  while (i + 1 < weights.size() && (drawn -= weights[i]) >= 0) ++i;
  Intent intent = kIntents[i];
  intent.force *= 1 - 0.15f * outclassed();
  return intent;
}

float drawTimingError(const Intent& intent) {
  constexpr float kMissed = 6.3f;  // more would be no stroke at all
  const float newness = 1.3f - 0.3f * settled();
  const float usual = intent.mistiming * newness * std::pow(neededRate(), 0.75f) * std::exp(outplayed() - 0.4f * day());
  engine::Random& random = engine::matchRandom();
  const float error = std::min(kMissed, -std::log(1 - random.value()) * usual);  // most balls are timed well
  return random.value() < 0.5f ? -error : error;
}

bool takesRiskyRuns() { return !isTestMatch() && (oversLeft() <= 4 || neededRate() > 1.3f); }

float timeForARun(int taken) {
  if (taken < 2 && takesRiskyRuns()) return 2.2f;
  return taken == 0 ? 3.1f : format().turning;
}

float hesitation() { return takesRiskyRuns() ? 0 : phase().hesitation; }

}  // namespace Kova::Core::BattingSystem
