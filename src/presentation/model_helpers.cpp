#include "presentation/model_helpers.hpp"

#include "ballplay/ball_information_holder.hpp"
#include "engine/time.hpp"
#include "engine/ui/read.hpp"

using engine::vec3;

ENGINE_COMPONENT(LateUpdateJointTransform, order(800))
ENGINE_COMPONENT(HeadTowardsBall)
ENGINE_COMPONENT(RotateAnimation)

vec3 LateUpdateJointTransform::eularRotation() const {
  const vec3 degrees = engine::toEuler(rotation);
  return degrees - 360.0f * glm::floor(degrees / 360.0f);
}

void LateUpdateJointTransform::lateUpdate() {
  if (updatePosition)
    object.setPosition(position);
  else
    position = object.position();
  if (updateRotation)
    object.setRotation(rotation);
  else
    rotation = object.rotation();
}

void HeadTowardsBall::enable() {
  if (headJoint) headJoint->updateRotation = true;
}
void HeadTowardsBall::disable() {
  if (headJoint) headJoint->updateRotation = false;
}

/// The head's own forward axis lies aside.
void HeadTowardsBall::update() {
  const BallInformationHolder* ball = BallInformationHolder::ballInfo;
  if (!headJoint || !ball) return;
  headJoint->rotation =
      engine::lookRotation(ball->position() - headJoint->object.position()) * engine::euler({0, 270, 270});
}

void RotateAnimation::configure(const engine::Attributes& attributes) {
  const engine::ui::Reader read{attributes};
  read.number("speed", speed);
  if (attributes("axis") == "x") axis = {1, 0, 0};
  if (attributes("axis") == "z") axis = {0, 0, 1};
}

void RotateAnimation::update() {
  object.setLocalRotation(object.localPose().rotation *
                          glm::angleAxis(glm::radians(speed * engine::time::delta()), engine::unit(axis)));
}
