#include "ballplay/temper.hpp"

#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"

namespace Kova::Core::BattingSystem {

namespace {

// clang-format off
constexpr Temper kTwenty{"batting/force_brisk",    0, 0},     kTwentyLast{"batting/force_slog",  0, 0},
                 kOneDay{"batting/force_steady",   6, 0.06f}, kOneDayLast{"batting/force_brisk", 6, 0.06f},
                 kTest  {"batting/force_patient", 12, 0.12f};
// clang-format on

/// The last quarter of an innings.
bool isNearTheEnd(const Match& match) {
  const Innings* innings = match.currentInnings.get();
  return innings && innings->overManager && innings->overManager->totalOvers() * 4 >= match.noOfOvers * 3;
}

}  // namespace

const Temper& temper() {
  const Match* match = Match::mmd.get();
  if (!match || !match->gameMode) return kTwenty;
  if (match->gameMode->mode == Mode::TEST) return kTest;
  const bool last = isNearTheEnd(*match);
  if (match->noOfOvers <= 20) return last ? kTwentyLast : kTwenty;
  return last ? kOneDayLast : kOneDay;
}

}  // namespace Kova::Core::BattingSystem
