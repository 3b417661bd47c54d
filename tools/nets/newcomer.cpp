// Somebody who bats for the first time: he plays every ball straight back, and seldom at the right moment.

#include <fmt/format.h>

#include "../../tests/ballplay/hands.hpp"
#include "ballplay/ball_deliverer.hpp"
#include "ballplay/ball_information_holder.hpp"
#include "ballplay/shot_selector.hpp"
#include "ballplay/timing_ring.hpp"
#include "engine/random.hpp"
#include "engine/time.hpp"
#include "match/ball_char.hpp"
#include "match/in_play.hpp"
#include "nets.hpp"

namespace nets {

using Kova::Core::BowlingSystem::PitchLength;

namespace {

struct Scheme {
  const char* name;
  ControlType controls;
};
constexpr Scheme kSchemes[]{
    {"classic", ControlType::CLASSIC},
    {"hybrid", ControlType::CLASSIC_HYBRID},
    {"advance", ControlType::CLASSIC_ADVANCE},
    {"joystick pro", ControlType::JOYSTICK_PRO},
    {"joystick master", ControlType::JOYSTICK_MASTER},
};
constexpr float kErrors[]{-0.2f, -0.15f, -0.1f, -0.05f, 0, 0.05f, 0.1f, 0.15f, 0.2f};  // seconds

void play(ControlType controls) {
  if (controls == ControlType::JOYSTICK_PRO) return hands::tap("driveT");
  if (controls != ControlType::JOYSTICK_MASTER) return hands::drag(hands::kFreeSpot, {0, -90});
  const bool isFull = BallDeliverer::bd->bowlinngAICore.cdO.pitchLength <= PitchLength::Full;  // as he has read
  hands::tap(isFull ? "frontFoot" : "backFoot");
}

}  // namespace

Delivery playBall(float late, const std::function<void()>& stroke, const std::function<void()>& aim) {
  constexpr float kAims = 0.5f;  // seconds before
  Innings::instance->isAIBatting = false;
  engine::runUntil([] { return TimingRing::timeLeft().value_or(9) <= kAims; });
  if (aim) aim();
  engine::runUntil([late] { return TimingRing::timeLeft().value_or(9) <= engine::time::kFrame / 2 - late; });
  stroke();
  engine::runUntil([] { return Innings::instance->inningStates() != InningStates::bowlerRuning; });
  const auto delivery = ball().ballchar;
  engine::runUntil([] { return Innings::instance->inningStates() != InningStates::ballDelivered; });
  Innings::instance->isAIBatting = true;  // the computer runs, and sends the next batsman in
  ShotSelector::ss->intent.kind = Kova::Core::BattingSystem::SHOT_TYPE::DRIVE;  // it would not run after a block
  return delivery;
}

float speedOfHit(ControlType controls, float late) {
  const bool isStruck = playBall(late, [controls] { play(controls); })->isStruckByBat;
  return isStruck ? glm::length(ball().ForceVelocityChange) : 0;
}

float drawError(engine::Random& random) {
  return 0.1f * (random.range(-1.0f, 1.0f) + random.range(-1.0f, 1.0f) + random.range(-1.0f, 1.0f));
}

bool playNewcomers(const std::string& difficulty) {
  constexpr int kBalls = 100, kNewcomers = 100;
  fmt::print("percent hit and m/s off the bat, by seconds after the ring has closed\n{:16}", "");
  for (const float late : kErrors) fmt::print("{:8.2f}", late);
  fmt::print("   hit within three balls\n");
  engine::Random random(1);
  for (const Scheme& scheme : kSchemes) {
    Practice practice(scheme.controls, difficulty);
    fmt::print("{:16}", scheme.name);
    for (const float late : kErrors) {
      int struck = 0;
      float speeds = 0;
      for (int i = 0; i < kBalls; ++i) {
        practice.nextBall();
        const float speed = speedOfHit(scheme.controls, late);
        struck += speed > 0;
        speeds += speed;
      }
      fmt::print("{:4}%{:3.0f}", 100 * struck / kBalls, speeds / static_cast<float>(std::max(1, struck)));
    }
    int lucky = 0;
    const auto tries = [&] {
      practice.nextBall();
      return speedOfHit(scheme.controls, drawError(random)) > 0;
    };
    for (int i = 0; i < kNewcomers; ++i) lucky += tries() || tries() || tries();
    fmt::print("   {} of {}\n", lucky, kNewcomers);
  }
  return true;
}

}  // namespace nets
