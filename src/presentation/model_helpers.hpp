#pragma once

#include "engine/component.hpp"

// Small movements that scene files give to models.

/// Either keeps an object where a clip has put it, or puts it elsewhere on top of the clip.
class LateUpdateJointTransform : public engine::Component {
 public:
  engine::vec3 position{0};
  engine::quat rotation = engine::kNoTurn;
  bool updatePosition = false;
  bool updateRotation = false;

  /// Degrees, each from 0 to 360.
  engine::vec3 eularRotation() const;
  void setEularRotation(engine::vec3 degrees) { rotation = engine::euler(degrees); }

 private:
  void lateUpdate() override;
};

/// A head that looks at the ball, whatever its clip does.
class HeadTowardsBall : public engine::Component {
 public:
  engine::Ref<LateUpdateJointTransform> headJoint;

 private:
  void wake() override { headJoint = object.getBelow<LateUpdateJointTransform>(); }
  void enable() override;
  void disable() override;
  void update() override;
};

/// Turns all the time, as a cup on its stand does.
class RotateAnimation : public engine::Component {
 public:
  engine::vec3 axis{0, 1, 0};
  float speed = 30;  // degrees a second

  void configure(const engine::Attributes& attributes) override;

 private:
  void update() override;
};
