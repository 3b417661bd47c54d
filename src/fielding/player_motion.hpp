#pragma once

#include "engine/animation/animator.hpp"
#include "engine/time.hpp"
#include "match/innings.hpp"

/// What the cricketers' routines share.
namespace motion {

inline engine::vec3 flat(engine::vec3 v) { return {v.x, 0, v.z}; }

/// Part of the way from one turn to another; `share` is held in 0..1.
inline engine::quat blend(engine::quat from, engine::quat to, float share) {
  return glm::normalize(glm::slerp(from, to, engine::clamp01(share)));
}

/// The turn that faces `point` from `place`.
inline engine::quat facing(engine::vec3 place, engine::vec3 point) { return engine::lookRotation(point - place); }

/// Between two balls: whatever belongs to the last one is over.
inline bool isBallBeginning() {
  return Innings::instance && Innings::instance->inningStates() == InningStates::beginState;
}

inline bool isPast(const engine::Animator& animator, std::string_view stateName, float time) {
  const engine::AnimatorState state = animator.state();
  return state.is(stateName) && state.time > time;
}

}  // namespace motion
