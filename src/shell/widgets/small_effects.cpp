#include <cmath>
#include <numbers>

#include "engine/component.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/graphics/lines.hpp"
#include "engine/graphics/renderer.hpp"
#include "engine/single.hpp"
#include "engine/time.hpp"
#include "engine/ui/read.hpp"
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

using engine::vec2;
using engine::vec3;

ENGINE_COMPONENT(BreathScaleAnimation)
ENGINE_COMPONENT(RotatingCircle)
ENGINE_COMPONENT(BounceEffectUI, ACTIONS(startBounce, resetToOriginal))
ENGINE_COMPONENT(RadialScaler)
ENGINE_COMPONENT(Circle)
ENGINE_COMPONENT(MoveForward)
ENGINE_COMPONENT(AnchorSpriteToDownRight)
ENGINE_COMPONENT(GraphicIgnoreRaycast)
ENGINE_COMPONENT(DriveBounceTransform)

void BreathScaleAnimation::configure(const engine::Attributes& attributes) {
  const engine::ui::Reader read{attributes};
  const auto same = [&](const char* name, vec3& value) {
    read.number(name, value.x);
    value = vec3(value.x);
  };
  same("maxScale", maxScale);
  same("minScale", minScale);
  same("deltaScale", deltaScale);
  read.flag("isTimeScaleIndependent", isTimeScaleIndependent);
}

void BreathScaleAnimation::enable() {
  defaultScale = object.localPose().scale;
  for (int axis : {0, 1, 2}) least[axis] = minScale[axis] == 0 ? defaultScale[axis] : minScale[axis];
  t = vec3(0);
}

void BreathScaleAnimation::update() {
  const float step = isTimeScaleIndependent ? engine::time::realDelta() : engine::time::delta();
  vec3 scale{1};
  for (int axis : {0, 1, 2}) {
    t[axis] = std::fmod(t[axis] + deltaScale[axis] * step, 2.0f);
    scale[axis] = engine::lerp(least[axis], maxScale[axis], (1 - std::cos(t[axis] * std::numbers::pi_v<float>)) / 2);
  }
  object.setLocalScale(scale);
}

void RotatingCircle::update() {
  // On screens y points down, so a clockwise turn is positive.
  const float degrees = rotateSpeed * engine::time::delta();
  object.setLocalRotation(engine::euler({0, 0, degrees}) * object.localPose().rotation);
}

void BounceEffectUI::configure(const engine::Attributes& attributes) {
  const engine::ui::Reader read{attributes};
  read.number("bounceSpeed", bounceSpeed);
  read.number("bounceBackSpeed", bounceBackSpeed);
  read.number("maxScale", maxScale);
  read.number("minScale", minScale);
  read.number("midPause", midPause);
}

void BounceEffectUI::startBounce() {
  if (bouncing.isRunning()) return;
  resetToOriginal();
  bouncing = run(bounce());
}

void BounceEffectUI::resetToOriginal() {
  bouncing.stop();
  object.setLocalScale(vec3(1));
}

engine::Routine BounceEffectUI::bounce() {
  const auto grow = [this](float speed) {
    object.setLocalScale(object.localPose().scale + vec3(speed * engine::time::delta()));
  };
  co_await engine::nextFrame();
  while (object.isShown()) {
    for (; object.localPose().scale.x > minScale; co_await engine::nextFrame()) grow(-bounceBackSpeed);
    for (; object.localPose().scale.x < maxScale; co_await engine::nextFrame()) grow(bounceSpeed);
    co_await engine::seconds(midPause);
  }
}

void RadialScaler::configure(const engine::Attributes& attributes) {
  const engine::ui::Reader read{attributes};
  read.number("deformationBeginRadius", deformationBeginRadius);
  read.number("scale", scale);
}

void RadialScaler::start() {
  for (auto* renderer : object.allBelow<engine::MeshRenderer>()) {
    if (!renderer->mesh) continue;
    const auto own = std::make_shared<engine::Mesh>(*renderer->mesh);
    const engine::Pose& pose = renderer->object.worldPose();
    for (vec3& position : own->positions) {
      vec3 world = pose.apply(position);
      const vec2 flat{world.x, world.z};
      const float distance = glm::length(flat);
      if (distance <= std::max(deformationBeginRadius, 0.00001f)) continue;
      const vec2 moved = flat / distance * (deformationBeginRadius + scale * (distance - deformationBeginRadius));
      position = pose.undo({moved.x, world.y, moved.y});
    }
    own->changed();
    renderer->mesh = own;
  }
}

void Circle::start() {
  constexpr int kSegments = 2;
  constexpr float kRadius = 0.5f, kFirst = 20;
  auto& line = object.component<engine::LineRenderer>();
  line.inWorld = false;
  line.points.clear();
  for (int i = 0; i <= kSegments; ++i) {
    const float angle = glm::radians(kFirst + 360.0f * static_cast<float>(i) / kSegments);
    line.points.push_back({std::sin(angle) * kRadius, std::cos(angle) * kRadius, 0});
  }
}

void AnchorSpriteToDownRight::update() {
  if (!cam) return;
  const float depth = std::abs(object.position().z - cam->object.position().z);
  const vec2 size = cam->pixelSize();
  object.setPosition(cam->fromScreen({size.x, 0, depth}));
}
