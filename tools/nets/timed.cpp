// Shows what it costs the computer's batsmen to play early or late.

#include <fmt/format.h>

#include <array>

#include "ballplay/ball/ball_information_holder.hpp"
#include "ballplay/batting/stroke_verdict.hpp"
#include "engine/log.hpp"
#include "engine/scene.hpp"
#include "match/in_play.hpp"
#include "match/match.hpp"
#include "nets.hpp"
#include "score/over_management.hpp"

namespace nets {

using Kova::Core::Common::OUT_TYPE;

namespace {

/// Strokes that have met the ball, from this timing value on.
struct Timed {
  const char* name;
  float from;
  int balls = 0, runs = 0, boundaries = 0, caught = 0;

  void add(const Timed& other) {
    balls += other.balls;
    runs += other.runs;
    boundaries += other.boundaries;
    caught += other.caught;
  }
  float perBall(int count) const { return static_cast<float>(count) / static_cast<float>(std::max(1, balls)); }
};

/// Goes on until the next ball has been played. Returns false if the bat has not met it.
bool playNext(Practice& practice, Timed& stroke) {
  practice.nextBall();
  Practice::runTo(InningStates::ballDelivered);
  const Delivery delivery = ball().ballchar;
  engine::runUntil([] { return !isIn(InningStates::ballDelivered); });
  stroke.from = ball().timingAt(ball().ballPositionWhenSwiped.z);
  practice.nextBall();  // until the ball has been scored
  const bool isCaught = delivery->outType == OUT_TYPE::CATCH || delivery->outType == OUT_TYPE::WK_CAUGHT;
  stroke.balls = 1;
  stroke.runs = delivery->getBatsmanScore();
  stroke.boundaries = delivery->reachedBoundary;
  stroke.caught = delivery->isWicket && isCaught;
  return delivery->isStruckByBat;
}

}  // namespace

bool judgeTiming(ControlType controls, int matches, int overs) {
  constexpr float kMayBeEdged = 0.6f;  // and all below
  engine::logPrints = false;
  std::array<Timed, 4> strokes{{{"perfect", StrokeVerdict::kPerfect},
                                {"good", StrokeVerdict::kGood},
                                {"early or late", kMayBeEdged},
                                {"far out of time", 0}}};
  Practice practice(controls, "MEDIUM", overs > 20 ? "fifty" : "match");
  for (int i = 0; i < matches; ++i) {
    if (i > 0) practice.openMatch();
    for (const Innings* const innings = Innings::instance.get();
         Innings::instance.get() == innings && innings->overManager->totalOvers() < overs;) {
      Timed stroke{};
      if (!playNext(practice, stroke)) continue;
      std::ranges::find_if(strokes, [&](const Timed& each) { return stroke.from >= each.from; })->add(stroke);
    }
  }
  fmt::print("{:16}{:>7}{:>12}{:>14}{:>10}\n", "", "balls", "runs a ball", "boundaries %", "caught %");
  for (const Timed& each : strokes)
    fmt::print("{:16}{:7}{:12.2f}{:14.1f}{:10.1f}\n", each.name, each.balls, each.perBall(each.runs),
               100 * each.perBall(each.boundaries), 100 * each.perBall(each.caught));
  auto& [perfect, good, fair, bad] = strokes;
  good.add(perfect);
  fair.add(bad);
  fmt::print("mistimed {:.2f} runs, {:.1f} % caught; well timed {:.2f} runs, {:.1f} % caught\n",
             fair.perBall(fair.runs), 100 * fair.perBall(fair.caught), good.perBall(good.runs),
             100 * good.perBall(good.caught));
  return true;
}

}  // namespace nets
