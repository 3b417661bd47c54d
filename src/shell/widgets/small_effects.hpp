#pragma once

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// Makes an object grow and shrink slowly between two sizes.
class BreathScaleAnimation : public engine::Component {
 public:
  engine::vec3 maxScale{1.08f};
  engine::vec3 minScale{0};  // 0 means the scale at the start
  /// The speed: growing and shrinking once takes 2 / `deltaScale` seconds.
  engine::vec3 deltaScale{1};
  bool isTimeScaleIndependent = false;

 private:
  void configure(const engine::Attributes& attributes) override;
  void enable() override;
  void update() override;
  void disable() override { object.setLocalScale(defaultScale); }

  engine::vec3 defaultScale{1};
  engine::vec3 least{1};
  engine::vec3 t{0};
};

/// A turning circle that says that something is loading.
class RotatingCircle : public engine::Component {
 public:
  float rotateSpeed = 200;  // degrees a second, clockwise

 private:
  void update() override;
};

/// Makes a button pulse, to draw attention to it.
class BounceEffectUI : public engine::Component {
 public:
  float bounceSpeed = 1.3f;  // scale a second
  float bounceBackSpeed = 1;
  float maxScale = 1.1f;
  float minScale = 0.9f;
  float midPause = 0.05f;

  void startBounce();
  void resetToOriginal();

 private:
  void configure(const engine::Attributes& attributes) override;
  engine::Routine bounce();

  engine::RoutineHandle bouncing;
};

/// Moves the outer parts of the meshes below its object closer or further away, seen from the middle of the ground.
/// Parts within `deformationBeginRadius` stay in place.
class RadialScaler : public engine::Component {
 public:
  float deformationBeginRadius = 0;  // metres
  float scale = 1;

 private:
  void configure(const engine::Attributes& attributes) override;
  void start() override;
};

/// Draws a line through the middle of a small circle.
class Circle : public engine::Component {
  void start() override;
};

class MoveForward : public engine::Component {
  void update() override { object.setPosition(object.position() + engine::vec3(0, 0, 0.001f)); }
};

/// Keeps its object in the lower right corner of a camera's picture.
class AnchorSpriteToDownRight : public engine::Component {
 public:
  engine::Ref<engine::Camera> cam;

 private:
  void update() override;
};

/// Lets touches pass through its widget to what is behind it.
class GraphicIgnoreRaycast : public engine::Component {
  void wake() override { dynamic_cast<Widget&>(object).touchable = false; }
};

class DriveBounceTransform : public engine::Single<DriveBounceTransform> {
 public:
};

/// Sorts numbers in descending order.
struct ReverseComparer {
  bool operator()(float x, float y) const { return y < x; }
};
