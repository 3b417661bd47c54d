#pragma once

#include "ballplay/ball/ball_information_holder.hpp"
#include "engine/animation/animator.hpp"
#include "engine/time.hpp"
#include "fielding/fielding_types.hpp"
#include "match/in_play.hpp"
#include "match/innings/innings.hpp"

/// Timing and turning, as the routines of all cricketers use them.
namespace motion {

/// Returns a rotation between two others; `share` is held in 0..1.
inline engine::quat blend(engine::quat from, engine::quat to, float share) {
  return glm::normalize(glm::slerp(from, to, engine::clamp01(share)));
}

/// Returns the rotation that faces `point` from `place`.
inline engine::quat facing(engine::vec3 place, engine::vec3 point) { return engine::lookRotation(point - place); }

/// Seconds since the bat hit the ball.
inline float ballTime() { return ball().timeInFlightSinceHit; }

/// Returns the share of his way that a runner has covered after `time` of `inTime` seconds. He speeds up at first and,
/// if he `stops` at the end, slows down there.
inline float stride(float time, float inTime, bool stops = true) {
  if (time <= 0) return 0;
  const float left = inTime - time;
  if (left <= 0) return 1;
  const float ramp = std::min(0.3f, inTime / 5), full = inTime - ramp * (stops ? 1 : 0.5f);
  if (time < ramp) return time * time / (2 * ramp * full);
  if (stops && left < ramp) return 1 - left * left / (2 * ramp * full);
  return (time - ramp / 2) / full;
}

/// Seconds that a cricketer turns towards `place` before he sets off.
inline float turningTime(const engine::Object& man, engine::vec3 place) {
  return engine::angleBetween(man.forward(), engine::flat(place - man.position())) / 800;
}

/// Returns how far a man who runs from `at` along `way` must turn aside for something at `place` that needs so much
/// `room`; to be added to `way`.
inline engine::vec3 swerve(engine::vec3 at, engine::vec3 way, engine::vec3 place, float room) {
  constexpr float kAhead = 1.9f;  // metres
  const engine::vec3 there = place - at;
  const float along = glm::dot(there, way);
  if (along < -0.3f || along > kAhead) return engine::vec3(0);
  const engine::vec3 aside = there - way * along;
  const float distance = glm::length(aside);
  if (distance >= room) return engine::vec3(0);
  const engine::vec3 free = distance > 0.02f ? -aside / distance : glm::cross(engine::kUp, way);
  return free * (1.6f * (1 - distance / room) * (1 - std::max(0.0f, along) / kAhead));
}

/// A fielder's run to where the ball will come. All times are seconds since the hit. A fielder with time to spare runs
/// slower.
struct Approach {
  /// Plans a run that begins now, at the time `begin`. The fielder should be at `place` by the time `ready`, when his
  /// pick-up or catch has to start; if he cannot, he may arrive as late as the ball. `pace` is the velocity that he
  /// already has, in metres a second.
  Approach(const engine::Object& man, engine::vec3 pace, engine::vec3 place, float begin, float ready, float ball)
      : from(man.position()), pace(pace), to(place), began(begin) {
    const float way = glm::distance(from, to), quick = way / 8.5f + 0.3f, easy = way / 7 + 0.5f;
    setOff = begin + std::min(turningTime(man, place), std::max(0.0f, ready - begin - quick));
    inTime = std::min(easy, std::max(ready - setOff, std::min(quick, ball - setOff)));
  }
  engine::vec3 at(float time) const {
    constexpr float kCoasts = 0.3f;  // seconds until the old velocity is gone
    const float t = std::clamp(time - began, 0.0f, kCoasts);
    return engine::lerp(from + pace * (t - t * t / (2 * kCoasts)), to, stride(time - setOff, inTime));
  }

  engine::vec3 from, pace, to;
  float began, setOff, inTime;
};

/// True between two balls: whatever belongs to the last ball must end.
inline bool isBallBeginning() {
  return Innings::instance && Innings::instance->inningStates() == InningStates::beginState;
}

/// True for a batsman who dives home, until he is on his feet again.
inline bool divesHome(const engine::Animator& animator) {
  const auto dives = [](const engine::AnimatorState& state) {
    return state.is("Dive") || state.is("Left Dive") || state.is("Right Dive");
  };
  return dives(animator.state()) || dives(animator.entering());
}

inline bool isPast(const engine::Animator& animator, std::string_view stateName, float time) {
  const engine::AnimatorState state = animator.state();
  return state.is(stateName) && state.time > time;
}

}  // namespace motion
