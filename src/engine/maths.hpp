#pragma once

#include <cmath>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

/// Positions: x right, y up, z forward, in metres. A positive turn takes z towards x. Angles are degrees.
namespace engine {

using glm::quat;
using glm::vec2;
using glm::vec3;
using glm::vec4;

inline constexpr vec3 kUp{0, 1, 0};
inline constexpr vec3 kForward{0, 0, 1};
inline constexpr quat kNoTurn{1, 0, 0, 0};

/// The unit vector along `v`; zero for anything shorter than 1e-5.
vec3 unit(vec3 v);
/// The vector without its height.
inline vec3 flat(vec3 v) { return {v.x, 0, v.z}; }
/// The turn that looks along `direction`; none for a direction without length.
quat lookRotation(vec3 direction, vec3 up = kUp);
/// Degrees about x, y and z, applied in the order z, x, y.
quat euler(vec3 degrees);
vec3 toEuler(quat rotation);
quat turnTowards(quat from, quat to, float mostDegrees);
float angleBetween(quat a, quat b);
float angleBetween(vec3 a, vec3 b);
/// The angle from `a` to `b` seen along `axis`, -180 to 180.
float signedAngle(vec3 a, vec3 b, vec3 axis = kUp);
vec3 moveTowards(vec3 from, vec3 to, float most);
float moveTowards(float from, float to, float most);

inline float clamp01(float v) { return glm::clamp(v, 0.0f, 1.0f); }
/// A value between `a` and `b`. `t` is limited to 0..1.
template <class T>
T lerp(T a, T b, float t) {
  return a + (b - a) * clamp01(t);
}
/// Where `v` lies between `a` and `b`, held in 0..1; 0 when they are equal.
inline float inverseLerp(float a, float b, float v) { return a == b ? 0.0f : clamp01((v - a) / (b - a)); }

/// A place, a turn and a size.
struct Pose {
  vec3 position{0};
  quat rotation = kNoTurn;
  vec3 scale{1};

  vec3 apply(vec3 point) const { return position + rotation * (scale * point); }
  vec3 undo(vec3 point) const { return (glm::conjugate(rotation) * (point - position)) / scale; }
};
Pose operator*(const Pose& parent, const Pose& child);

}  // namespace engine
