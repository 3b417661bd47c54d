#include <algorithm>

#include "engine/physics/physics.hpp"

namespace engine {

namespace {

/// The nearest point of a box around the origin; for a point inside, the nearest of its surface.
struct Nearest {
  vec3 point;
  vec3 normal;
  float distance;  // below 0 inside
};
Nearest nearest(vec3 p, vec3 half) {
  const vec3 held = glm::clamp(p, -half, half);
  if (held != p) return {held, unit(p - held), glm::length(p - held)};
  const vec3 depth = half - glm::abs(p);
  const int axis = depth.x < depth.y ? (depth.x < depth.z ? 0 : 2) : (depth.y < depth.z ? 1 : 2);
  vec3 normal(0);
  normal[axis] = p[axis] < 0 ? -1.0f : 1.0f;
  return {p + normal * depth[axis], normal, -depth[axis]};
}

}  // namespace

std::optional<SweptTouch> sweep(vec3 start, vec3 end, float radius, const Pose& boxBefore, const Pose& boxAfter,
                                vec3 halfSize) {
  // Advances in steps that are too short for the two to meet within them.
  const vec3 fromBox = start - boxBefore.position;
  const vec3 atEnd = end - boxAfter.position;
  const float turn = glm::radians(angleBetween(boxBefore.rotation, boxAfter.rotation));
  const float fastest = glm::length(atEnd - fromBox) + turn * std::max(glm::length(fromBox), glm::length(atEnd));
  constexpr float kTouching = 1e-4f, kSmallestStep = 1.0f / 512;

  for (float time = 0;;) {
    const vec3 centre = glm::mix(boxBefore.position, boxAfter.position, time);
    const quat rotation = glm::slerp(boxBefore.rotation, boxAfter.rotation, time);
    const Nearest at = nearest(glm::conjugate(rotation) * (glm::mix(start, end, time) - centre), halfSize);
    const float gap = at.distance - radius;
    if (gap < kTouching) return SweptTouch{time, at.point, rotation * at.normal};
    if (time >= 1) return std::nullopt;
    time = std::min(1.0f, time + std::max(gap / fastest, kSmallestStep));
  }
}

}  // namespace engine
