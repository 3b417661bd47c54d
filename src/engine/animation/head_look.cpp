#include "engine/animation/head_look.hpp"

#include <algorithm>

#include "engine/scene.hpp"
#include "engine/time.hpp"

namespace engine {
namespace {

constexpr float kMostAside = 70, kMostUp = 45;

/// Right and up, in degrees, from straight ahead of the body.
vec2 anglesTo(const Object& body, vec3 head, const Object* target) {
  if (!target) return vec2(0);
  const vec3 way = glm::conjugate(body.rotation()) * (target->position() - head);
  return glm::degrees(vec2(std::atan2(way.x, way.z), std::atan2(way.y, std::hypot(way.x, way.z))));
}

}  // namespace

void HeadLook::look(bool on, float within) {
  wanted_ = on ? 1.0f : 0.0f;
  if (within <= 0) weight_ = wanted_;
  rate_ = within > 0 ? 1 / within : 0;
}

float HeadLook::horizontalAngle() const {
  const Pose& body = object.worldPose();
  return anglesTo(object, body.apply(rest(Joint::head).position), followed).x;
}
float HeadLook::verticalAngle() const {
  const Pose& body = object.worldPose();
  return anglesTo(object, body.apply(rest(Joint::head).position), followed).y;
}

void HeadLook::disable() {
  weight_ = wanted_ = 0;
  if (animator_) animator_->turnHead(0, 0);
}

void HeadLook::lateUpdate() {
  weight_ = moveTowards(weight_, wanted_, rate_ * time::delta());
  if (headless()) return;  // nobody sees the neck turn
  if (!animator_) animator_ = object.getBelow<Animator>();
  if (!animator_) return;
  if (weight_ <= 0 || !followed) return animator_->turnHead(0, 0);
  // Against the way the clip has the head already.
  animator_->turnHead(0, 0);
  const Pose head = animator_->jointInWorld(Joint::head);
  const vec3 way = glm::conjugate(head.rotation) * (followed->position() - head.position);
  const float right = glm::degrees(std::atan2(way.x, way.z));
  const float up = glm::degrees(std::atan2(way.y, std::hypot(way.x, way.z)));
  // What is behind him he does not look at.
  const float share = weight_ * (1 - inverseLerp(kMostAside + 20, kMostAside + 60, std::abs(right)));
  animator_->turnHead(std::clamp(right, -kMostAside, kMostAside) * share, std::clamp(up, -kMostUp, kMostUp) * share);
}

ENGINE_COMPONENT(HeadLook)

}  // namespace engine
