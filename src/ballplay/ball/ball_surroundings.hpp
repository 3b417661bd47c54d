#pragma once

#include "engine/component.hpp"

namespace engine {
class MeshRenderer;
class RigidBody;
}  // namespace engine

/// Lies on the ball's body: bends a thrown delivery in the air, and answers when the ball meets pitch, bat or batsman.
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
  /// The velocity of a ball after it has bounced off something upright.
  static engine::vec3 reflected(engine::vec3 velocity);

  /// The ball has touched this wall on the current delivery.
  bool justHit = false;

 private:
  void triggerEnter(engine::Collider& other) override { reflect(other); }
  void triggerExit(engine::Collider& other) override { reflect(other); }
  void reflect(const engine::Collider& other);
};

/// The dark spot on the ground where the ball's shadow falls. It helps the eye to follow the ball.
class BallShadow : public engine::Component {
 public:
  BallShadow();

  float projectAtY = 0.02f;

 private:
  void lateUpdate() override;

  engine::MeshRenderer& spot;
};
