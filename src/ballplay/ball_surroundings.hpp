#pragma once

#include "engine/component.hpp"

namespace engine {
class MeshRenderer;
class RigidBody;
}  // namespace engine

/// On the ball's body: bends a thrown delivery in the air, and answers when it meets pitch, bat or batsman.
class NonKinematicBall : public engine::Component {
 public:
  void meetBatsman(bool onTorso);

 private:
  void physicsStep() override;
  void contact(const engine::Contact& contact) override;

  void meetGround();
  void meetBat(std::string_view zone);

  engine::RigidBody& nonKinematicRB = object.component<engine::RigidBody>();
};

/// The wall behind the boundary: a struck ball falls back from it into the field.
class Wall : public engine::Component {
 public:
  /// What is left of a velocity when the ball comes back from something upright.
  static engine::vec3 reflected(engine::vec3 velocity);

  /// The ball has touched it on this delivery.
  bool justHit = false;

 private:
  void triggerEnter(engine::Collider& other) override { reflect(other); }
  void triggerExit(engine::Collider& other) override { reflect(other); }
  void reflect(const engine::Collider& other);
};

/// A dark spot where the ball's shadow falls: the eye follows the ball by it.
class BallShadow : public engine::Component {
 public:
  BallShadow();

  float projectAtY = 0.02f;

 private:
  void lateUpdate() override;

  engine::MeshRenderer& spot;
};
