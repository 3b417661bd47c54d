#include "engine/animation/head_look.hpp"

#include <algorithm>

#include "engine/scene.hpp"
#include "engine/time.hpp"

namespace engine {
namespace {

constexpr float kMostAside = 70, kMostUp = 45;

}  // namespace

vec2 anglesTo(const Pose& eyes, vec3 point) {
  const vec3 way = glm::conjugate(eyes.rotation) * (point - eyes.position);
  return glm::degrees(vec2(std::atan2(way.x, way.z), std::atan2(way.y, std::hypot(way.x, way.z))));
}

void HeadLook::look(bool on, float within) {
  wanted_ = on ? 1.0f : 0.0f;
  if (within <= 0) weight_ = wanted_;
  rate_ = within > 0 ? 1 / within : 0;
}

float HeadLook::horizontalAngle() const {
  if (!followed) return 0;
  const Pose& body = object.worldPose();
  return anglesTo({body.apply(rest(Joint::head).position), body.rotation}, followed->position()).x;
}

void HeadLook::disable() {
  weight_ = wanted_ = 0;
  if (animator_) animator_->turnHead(0, 0);
}

void HeadLook::lateUpdate() {
  if (headless()) return Component::lateUpdate();  // without a window the neck need not turn
  weight_ = moveTowards(weight_, wanted_, rate_ * time::delta());
  if (!animator_) animator_ = object.getBelow<Animator>();
  if (!animator_) return;
  if (weight_ <= 0 || !followed) return animator_->turnHead(0, 0);
  // The angles are measured from where the clip has turned the head.
  animator_->turnHead(0, 0);
  const vec2 angles = anglesTo(animator_->jointInWorld(Joint::head), followed->seenPose().position);
  animator_->turnHead(std::clamp(angles.x, -kMostAside, kMostAside) * weight_,
                      std::clamp(angles.y, -kMostUp, kMostUp) * weight_);
}

ENGINE_COMPONENT(HeadLook)

}  // namespace engine
