#pragma once

#include <string>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

namespace engine {
class Camera;
}

/// Lets a thing or a widget breathe between two scales.
class BreathScaleAnimation : public engine::Component {
 public:
  engine::vec3 maxScale{1.08f};
  engine::vec3 minScale{0};  // 0: the scale that it has when it begins
  /// A whole breath takes 2 / this many seconds.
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

/// The circle of something that loads.
class RotatingCircle : public engine::Component {
 public:
  float rotateSpeed = 200;  // degrees a second, clockwise

 private:
  void update() override;
};

/// A pulse that draws the eye to a button, begun and ended by what is bound to it.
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

/// Squeezes the meshes below it: what lies further out than a radius comes nearer, or goes further away.
class RadialScaler : public engine::Component {
 public:
  float deformationBeginRadius = 0;  // metres
  float scale = 1;

 private:
  void configure(const engine::Attributes& attributes) override;
  void start() override;
};

/// A line through the middle of a small circle.
class Circle : public engine::Component {
  void start() override;
};

class MoveForward : public engine::Component {
  void update() override { object.setPosition(object.position() + engine::vec3(0, 0, 0.001f)); }
};

/// Keeps a thing in the lower right corner of a camera's picture.
class AnchorSpriteToDownRight : public engine::Component {
 public:
  engine::Ref<engine::Camera> cam;

 private:
  void update() override;
};

/// Lets touches through to what lies behind.
class GraphicIgnoreRaycast : public engine::Component {
  void wake() override { dynamic_cast<engine::ui::Widget&>(object).touchable = false; }
};

/// Takes no press in the first half second after it shows: the finger may still be tapping away what was there before.
class DeafAtFirst : public engine::Component {
  void enable() override;
};

class DriveBounceTransform : public engine::Single<DriveBounceTransform> {
 public:
};

/// The larger number first.
struct ReverseComparer {
  bool operator()(float x, float y) const { return y < x; }
};
