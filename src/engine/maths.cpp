#include "engine/maths.hpp"

#include <algorithm>

namespace engine {

vec3 unit(vec3 v) {
  const float length = glm::length(v);
  return length > 1e-5f ? v / length : vec3(0);
}

quat lookRotation(vec3 direction, vec3 up) {
  const vec3 z = unit(direction);
  if (z == vec3(0)) return kNoTurn;
  vec3 x = unit(glm::cross(up, z));
  if (x == vec3(0)) x = unit(glm::cross(std::abs(z.y) > 0.5f ? kForward * -glm::sign(z.y) : kUp, z));
  return glm::normalize(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

quat euler(vec3 degrees) {
  const vec3 r = glm::radians(degrees);
  return glm::angleAxis(r.y, vec3(0, 1, 0)) * glm::angleAxis(r.x, vec3(1, 0, 0)) * glm::angleAxis(r.z, vec3(0, 0, 1));
}

vec3 toEuler(quat q) {
  const vec3 forward = q * vec3(0, 0, 1);
  const float pitch = std::asin(std::clamp(-forward.y, -1.0f, 1.0f));
  const bool upright = std::abs(forward.y) < 0.99999f;
  const vec3 right = q * vec3(1, 0, 0);
  // Looking straight up or down, the whole turn counts as yaw.
  const float yaw = upright ? std::atan2(forward.x, forward.z) : std::atan2(-right.z, right.x);
  const float roll = upright ? std::atan2(right.y, (q * vec3(0, 1, 0)).y) : 0.0f;
  const vec3 degrees = glm::degrees(vec3(pitch, yaw, roll));
  return {degrees.x < 0 ? degrees.x + 360 : degrees.x, degrees.y < 0 ? degrees.y + 360 : degrees.y,
          degrees.z < 0 ? degrees.z + 360 : degrees.z};
}

quat turnTowards(quat from, quat to, float mostDegrees) {
  const float angle = angleBetween(from, to);
  return angle <= mostDegrees || angle < 1e-4f ? to : glm::slerp(from, to, mostDegrees / angle);
}

float angleBetween(quat a, quat b) { return glm::degrees(2 * std::acos(std::min(1.0f, std::abs(glm::dot(a, b))))); }

float angleBetween(vec3 a, vec3 b) {
  const vec3 ua = unit(a), ub = unit(b);
  return ua == vec3(0) || ub == vec3(0) ? 0 : glm::degrees(std::acos(std::clamp(glm::dot(ua, ub), -1.0f, 1.0f)));
}

float signedAngle(vec3 a, vec3 b, vec3 axis) {
  return angleBetween(a, b) * (glm::dot(axis, glm::cross(a, b)) < 0 ? -1.0f : 1.0f);
}

vec3 moveTowards(vec3 from, vec3 to, float most) {
  const vec3 way = to - from;
  const float length = glm::length(way);
  return length <= most || length == 0 ? to : from + way * (most / length);
}

float moveTowards(float from, float to, float most) {
  return std::abs(to - from) <= most ? to : from + std::copysign(most, to - from);
}

Pose operator*(const Pose& parent, const Pose& child) {
  return {parent.apply(child.position), parent.rotation * child.rotation, parent.scale * child.scale};
}

}  // namespace engine
