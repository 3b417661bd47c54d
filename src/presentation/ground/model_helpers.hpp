#pragma once

#include "engine/component.hpp"

// Small components that scene files add to models and effects.

/// Joins all parts of a figure below this object to one mesh with one texture.
class SkinnedMeshCombiner : public engine::Component {
 public:
  /// Set to true to join the parts in the next frame.
  bool doCombine = false;

  void configure(const engine::Attributes& attributes) override;

 private:
  void update() override;
  void combine();
};

/// Keeps the bounds of a figure's mesh right while other code moves its corners.
class NormalReCalculator : public engine::Component {
 public:
  /// Updates the bounds twice a second.
  engine::Routine _normalReCalculate();
  engine::Routine normalReCalculate() { return _normalReCalculate(); }

 private:
  void start() override { run(_normalReCalculate()); }
  void update() override { refresh(); }
  void refresh();
};

/// Lets the particles of its object, and those below, fly on while the game stands still.
class UnscaledTimeParticle : public engine::Component {
 private:
  void update() override;
};

/// Either remembers where a clip has put an object, or puts the object elsewhere, after the clip.
class LateUpdateJointTransform : public engine::Component {
 public:
  engine::vec3 position{0};
  engine::quat rotation = engine::kNoTurn;
  bool updatePosition = false;
  bool updateRotation = false;

  /// `rotation` in degrees, each angle from 0 to 360.
  engine::vec3 eularRotation() const;
  void setEularRotation(engine::vec3 degrees) { rotation = engine::euler(degrees); }

 private:
  void lateUpdate() override;
};

/// Turns a head to the ball, whatever its clip does.
class HeadTowardsBall : public engine::Component {
 public:
  engine::Ref<LateUpdateJointTransform> headJoint;

 private:
  void wake() override { headJoint = object.getBelow<LateUpdateJointTransform>(); }
  void enable() override;
  void disable() override;
  void update() override;
};

/// Turns an object all the time, like a cup on its stand.
class RotateAnimation : public engine::Component {
 public:
  engine::vec3 axis{0, 1, 0};
  float speed = 30;  // degrees a second

  void configure(const engine::Attributes& attributes) override;

 private:
  void update() override;
};
