// Somebody who bats for the first time: he plays every ball straight back, and seldom at the right moment.

#include <fmt/format.h>

#include "../../tests/ballplay/hands.hpp"
#include "ballplay/ball_deliverer.hpp"
#include "ballplay/ball_information_holder.hpp"
#include "engine/random.hpp"
#include "engine/time.hpp"
#include "match/ball_char.hpp"
#include "match/in_play.hpp"
#include "nets.hpp"

namespace nets {

namespace {

struct Scheme {
  const char* name;
  ControlType controls;
  const char* button;  // none where he swipes
};
constexpr Scheme kSchemes[]{
    {"classic", ControlType::CLASSIC, nullptr},
    {"hybrid", ControlType::CLASSIC_HYBRID, nullptr},
    {"advance", ControlType::CLASSIC_ADVANCE, nullptr},
    {"joystick pro", ControlType::JOYSTICK_PRO, "driveT"},
    {"joystick master", ControlType::JOYSTICK_MASTER, "frontFoot"},
};
constexpr float kErrors[]{-0.2f, -0.15f, -0.1f, -0.05f, 0, 0.05f, 0.1f, 0.15f, 0.2f};  // seconds

bool hits(Practice& practice, const Scheme& scheme, float late) {
  practice.nextBall();
  Innings::instance->isAIBatting = false;
  practice.runTo(InningStates::ballDelivered);
  const BallDeliverer& driver = *BallDeliverer::bd;
  const auto delivery = ball().ballchar;
  const float toBeSeen = (scheme.button ? 0.5f : 1.5f) * engine::time::kFrame;
  const float moment = driver.GetTimeToReachZfromBalledPosition(ball().idealZ) + late - toBeSeen;
  engine::runUntil([&] { return driver.timeInFlightSinceBowled >= moment; }, 120);
  scheme.button ? hands::tap(scheme.button) : hands::drag(hands::kFreeSpot, {0, -90});
  engine::runUntil([] { return Innings::instance->inningStates() != InningStates::ballDelivered; });
  Innings::instance->isAIBatting = true;  // the computer runs, and sends the next batsman in
  return delivery->isStruckByBat;
}

/// As a hand errs: mostly by less than a tenth of a second.
float drawError(engine::Random& random) {
  return 0.1f * (random.range(-1.0f, 1.0f) + random.range(-1.0f, 1.0f) + random.range(-1.0f, 1.0f));
}

}  // namespace

bool playNewcomers(const std::string& difficulty) {
  constexpr int kBalls = 40, kNewcomers = 60;
  fmt::print("percent hit, by seconds late\n{:16}", "");
  for (const float late : kErrors) fmt::print("{:6.2f}", late);
  fmt::print("   newcomers who hit within three balls\n");
  engine::Random random(1);
  for (const Scheme& scheme : kSchemes) {
    Practice practice(scheme.controls, difficulty);
    fmt::print("{:16}", scheme.name);
    for (const float late : kErrors) {
      int struck = 0;
      for (int i = 0; i < kBalls; ++i) struck += hits(practice, scheme, late);
      fmt::print("{:6}", 100 * struck / kBalls);
    }
    int lucky = 0;
    const auto tries = [&] { return hits(practice, scheme, drawError(random)); };
    for (int i = 0; i < kNewcomers; ++i) lucky += tries() || tries() || tries();
    fmt::print("   {} of {}\n", lucky, kNewcomers);
  }
  return true;
}

}  // namespace nets
