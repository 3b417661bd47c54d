#include "ballplay/temper.hpp"

#include <algorithm>
#include <iterator>

#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "teams/player_info.hpp"

namespace Kova::Core::BattingSystem {

namespace {

struct Phase {
  float until;  // as a share of the overs
  Temper temper;
};

// clang-format off
constexpr Phase kTwenty[]{
    {0.3f,  {"batting/force_first_overs",  -4, 0.32f}},
    {0.75f, {"batting/force_brisk",        -3, 0.32f}},
    {1,     {"batting/force_slog",          4, 0.34f}}};
constexpr Phase kOneDay[]{
    {0.2f,  {"batting/force_new_ball",    -10, 0.29f}},
    {0.8f,  {"batting/force_steady",       -9, 0.25f}},
    {1,     {"batting/force_late",         -4, 0.32f}}};
constexpr Temper kTest{"batting/force_patient", -13, 0.18f};
// clang-format on

}  // namespace

const Temper& temper() {
  const Match* match = Match::mmd.get();
  if (match && match->gameMode && match->gameMode->mode == Mode::TEST) return kTest;
  const auto& phases = match && match->noOfOvers > 20 ? kOneDay : kTwenty;
  const Innings* innings = match ? match->currentInnings.get() : nullptr;
  const float reached =
      innings && innings->overManager && match->noOfOvers > 0
          ? static_cast<float>(innings->overManager->totalOvers()) / static_cast<float>(match->noOfOvers)
          : 0;
  const auto now = std::ranges::find_if(phases, [&](const Phase& phase) { return reached < phase.until; });
  return (now == std::end(phases) ? std::prev(now) : now)->temper;
}

float acrossTheLine(const Common::PlayerInfo& batsman) {
  return temper().acrossTheLine * (2 - static_cast<float>(batsman.battingSkill) / 80);
}

}  // namespace Kova::Core::BattingSystem
