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
    {SHOT_TYPE::BLOCK, 1,    {0,    1}},
    {SHOT_TYPE::DRIVE, 0.5f, {0.3f, 0.7f}},  // pushed for a single
    {SHOT_TYPE::DRIVE, 1,    {0.3f, 0.8f}},
    {SHOT_TYPE::LOFT,  1,    {0.7f, 1}},
}};
/// How much more often each comes the more he is urged.
constexpr std::array<float, 4> kBoldness{-1, -0.5f, 0.3f, 1};

struct Phase {
  float until;                   // as a share of the overs of an innings, or of a day
  std::array<float, 4> intents;  // percent of the balls
};
//                         until   block push  drive loft
constexpr Phase kTwenty[]{{0.3f,  {10,    0,   71,   19}},
                          {0.75f, { 0,   24,   58,   18}},
                          {1,     { 0,   24,   46,   30}}};
constexpr Phase kOneDay[]{{0.2f,  {55,    0,   43.5f, 1.5f}},
                          {0.8f,  {23,   34,   41,    2}},
                          {1,     { 0,   34,   50,   16}}};
constexpr Phase kTest[]{  {0.22f, {69,    8,   23,    0}},
                          {0.89f, {52,   27,   21,    0.3f}},
                          {1,     {48,   29,   22.5f, 0.5f}}};

struct Format {
  std::span<const Phase> phases;
  float mistiming;  // metres at most, between equals
  float runRate;    // what is usual, an over
  float wickets;    // that usually fall
};
constexpr Format kFormats[]{{kTwenty, 5.7f, 8.3f, 6}, {kOneDay, 5, 5.3f, 8}, {kTest, 3.3f, 3.3f, 10}};
// clang-format on

const Format& format() { return kFormats[isTestMatch() ? 2 : Match::mmd->noOfOvers > 20 ? 1 : 0]; }

/// The share of the overs that is bowled.
float progress() {
  const OverManagement& scorer = *Innings::instance->overManager;
  const int balls = scorer.totalOvers() * 6 + scorer.currentOver->getCountableDeliveries();
  return static_cast<float>(balls) / static_cast<float>(Match::mmd->noOfOvers * 6);
}

/// How the rate that a chase needs compares with the usual one; 1 where nothing is chased.
float neededRate() {
  const Match& match = *Match::mmd;
  const bool isChase = match.gameMode->mode == Mode::CHASETARGET || !Innings::instance->isFirstInnings();
  if (isTestMatch() || !isChase) return 1;
  const float oversLeft = static_cast<float>(match.noOfOvers) * std::max(0.01f, 1 - progress());
  return std::clamp(static_cast<float>(match.runsNeeded()) / oversLeft / format().runRate, 0.85f, 2.0f);
}

/// A good day for batsmen is above 0, of at most 1. Half of it lasts for the match, half for the innings, and both are
/// the same after the match was left.
float day() {
  const std::uint64_t seed = Match::mmd->seed;
  engine::Random match(seed), innings(seed + 1 + static_cast<std::uint64_t>(Innings::instance->inningIndex));
  return (match.range(-1.0f, 1.0f) + innings.range(-1.0f, 1.0f)) / 2;
}

/// Above 0 he dares more than is usual at this time of an innings.
float urge() {
  const int faced = striker().data->ballsFaced();
  const float settled = faced < 5 ? -0.5f : faced < 10 ? -0.1f : faced < 30 ? 0.1f : 0.4f;
  if (isTestMatch()) return settled / 2;
  const float usuallyOut = format().wickets * std::pow(progress(), 1.3f);
  const float spareWickets = usuallyOut - static_cast<float>(Innings::instance->wicketsFallen);
  return settled + 1.1f * day() + 0.1f * spareWickets + std::log(neededRate());
}

}  // namespace

Intent drawIntent() {
  const auto phases = format().phases;
  const float reached = progress();
  const auto now = std::ranges::find_if(phases, [reached](const Phase& phase) { return reached < phase.until; });
  std::array<float, 4> weights = (now == phases.end() ? phases.back() : *now).intents;
  for (const float urged = urge(); float& weight : weights)
    weight *= std::exp(urged * kBoldness[static_cast<std::size_t>(&weight - weights.data())]);
  float drawn = engine::matchRandom().range(0.0f, std::accumulate(weights.begin(), weights.end(), 0.0f));
  for (std::size_t i = 0; i < weights.size(); ++i)
    if ((drawn -= weights[i]) < 0) return kIntents[i];
  return kIntents.back();
}

float drawTimingError() {
  const auto& batsman = *striker().data;
  const int bowling = Innings::instance->bowlingTeam->currentBowler->data->info->bowlingSkill;
  const float outplayed = std::exp(static_cast<float>(bowling - batsman.info->battingSkill) / 70);
  const float newness = batsman.ballsFaced() < 5 ? 1.35f : batsman.ballsFaced() < 10 ? 1.1f : 1;
  const float share = engine::matchRandom().range(-1.0f, 1.0f);
  const float luck = std::exp(-0.4f * day());
  const float most = format().mistiming * luck * outplayed * newness;
  constexpr float kMissed = 6.3f;                                      // more would be no stroke at all
  return std::clamp(most * share * share * share, -kMissed, kMissed);  // most balls are timed well
}

bool takesRiskyRuns() { return !isTestMatch() && (progress() >= 0.9f || neededRate() > 1.3f); }

}  // namespace Kova::Core::BattingSystem
