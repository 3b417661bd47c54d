#pragma once

#include "engine/component.hpp"

// Small things that scene files add to models and effects.

/// Makes one mesh with one texture of all parts of a figure below it.
class SkinnedMeshCombiner : public engine::Component {
 public:
  /// Asks for it; it is done in the next frame.
  bool doCombine = false;

  void configure(const engine::Attributes& attributes) override;

 private:
  void update() override;
  void combine();
};

/// Keeps the bounds of a figure's mesh true while somebody moves its corners.
class NormalReCalculator : public engine::Component {
 public:
  /// Twice a second.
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
