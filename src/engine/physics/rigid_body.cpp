#include "engine/physics/rigid_body.hpp"

#include "engine/physics/space.hpp"

namespace engine {

RigidBody::RigidBody() = default;
RigidBody::~RigidBody() { disable(); }

void RigidBody::enable() {
  if (!space_) PhysicsSpace::of(object).add(*this);
}
void RigidBody::disable() {
  if (space_) space_->remove(*this);
}

void RigidBody::setKinematic(bool kinematic) {
  if (kinematic) velocity_ = spin_ = force_ = vec3(0);
  if (std::exchange(kinematic_, kinematic) == kinematic || !space_) return;
  disable();
  enable();
}

ENGINE_COMPONENT(RigidBody)

}  // namespace engine
