#pragma once

#include <memory>
#include <optional>

#include "engine/component.hpp"

class btRigidBody;

namespace engine {

class Collider;
struct PhysicsSpace;

/// Lets its object move by itself. Kinematic, it goes where it is put and only notices what it touches; free, it falls,
/// flies and bounces with the first solid collider on it. Placing the object moves a free body too.
class RigidBody : public Component {
 public:
  RigidBody();
  ~RigidBody() override;

  bool isKinematic() const { return kinematic_; }
  /// A body that becomes kinematic stands still.
  void setKinematic(bool kinematic);

  vec3 velocity() const { return velocity_; }
  void setVelocity(vec3 velocity) { velocity_ = velocity; }
  /// Radians a second about each axis.
  vec3 spin() const { return spin_; }
  void setSpin(vec3 spin) { spin_ = spin; }

  /// A kinematic body is there after the next step, unless its object was placed otherwise until then.
  void moveTo(vec3 place) { move_ = {object.position(), place}; }

  /// Applies a force during the next step.
  void addForce(vec3 force) { force_ += force; }
  /// Changes the velocity at once.
  void push(vec3 impulse) { velocity_ += impulse / mass; }

  bool useGravity = true;
  float mass = 1;
  /// Share of velocity and of spin lost in a second.
  float drag = 0;
  float spinDrag = 0.05f;

 private:
  friend class Collider;
  friend struct PhysicsSpace;

  void enable() override;
  void disable() override;

  PhysicsSpace* space_ = nullptr;
  std::unique_ptr<btRigidBody> moving_;  // only while it is free
  Collider* carrier_ = nullptr;          // the shape that it moves with
  vec3 velocity_{0}, spin_{0}, force_{0};
  struct Move {
    vec3 from, to;
  };
  std::optional<Move> move_;
  bool kinematic_ = false;
};

}  // namespace engine
