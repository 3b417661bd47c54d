#pragma once

#include "engine/component.hpp"

// What keeps the stage behind a menu alive, and inside the picture.

/// Drifts slowly around the place where it stands.
class BGAnimation : public engine::Component {
 protected:
  void configure(const engine::Attributes& attributes) override;
  void start() override { initialPosition = object.localPose().position; }
  void update() override;
  /// From -1 to 1.
  float step();

  float maxUpandDown = 1;
  /// Degrees a second, of which 360 are one round.
  float speed = 50;

 private:
  float angle1 = -90;
  engine::vec3 initialPosition{0};
};

/// The same around its parent, and farther.
class BGAnimation1 : public BGAnimation {
 private:
  void update() override;
};

/// Moves two objects to where they stand well on a picture of this shape. Each has its place on a narrow and on a wide
/// one; in between it stands in between.
class PlayerScreenFitter : public engine::Component {
 private:
  struct Fitted {
    engine::Ref<engine::Object> player;
    engine::vec3 atRef1{0}, atRef2{0};
  };

  void configure(const engine::Attributes& attributes) override;
  void wake() override { fit(); }
  void update() override { fit(); }
  void fit();

  Fitted player1, player2;
  float ref1 = 4.0f / 3, ref2 = 16.0f / 9;
};

/// Copies of one thing do not move in step: the animator of each begins after up to three seconds.
class StartAnimaterand : public engine::Component {
 private:
  void start() override;
};
