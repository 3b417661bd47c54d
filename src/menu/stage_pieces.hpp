#pragma once

#include "engine/component.hpp"

// Small movements of the scene behind a menu, and its fit to the shape of the window.

/// Moves its object slowly to and fro, around the place where it began.
class BGAnimation : public engine::Component {
 protected:
  void configure(const engine::Attributes& attributes) override;
  void start() override { initialPosition = object.localPose().position; }
  void update() override;
  /// Advances the movement. Returns its state, from -1 to 1.
  float step();

  float maxUpandDown = 1;
  /// In degrees a second; 360 degrees are one full movement.
  float speed = 50;

 private:
  float angle1 = -90;
  engine::vec3 initialPosition{0};
};

/// Moves like `BGAnimation`, but around the parent of its object, and wider.
class BGAnimation1 : public BGAnimation {
 private:
  void update() override;
};

/// Moves two objects to fit the shape of the window. Each has one place for a narrow window and one for a wide one; in
/// between it stands in between.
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

/// Delays the object's animator by up to three seconds, so that several copies do not move in step.
class StartAnimaterand : public engine::Component {
 private:
  void start() override;
};
