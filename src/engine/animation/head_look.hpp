#pragma once

#include "engine/animation/animator.hpp"

namespace engine {

/// The angles from the eyes' direction at rest to a point, in degrees: right and up.
vec2 anglesTo(const Pose& eyes, vec3 point);

/// Turns the head of the figure on this object, or just below it, towards something it follows.
class HeadLook : public Component {
 public:
  /// What it looks at; nothing for straight ahead.
  Ref<Object> followed;

  /// Switches looking on or off within some seconds.
  void look(bool on, float within = 0.1f);
  bool isLooking() const { return wanted_ > 0; }

  /// How far to the right of the head the followed object is for the rules, in degrees, without the limits of the neck.
  float horizontalAngle() const;

 private:
  void disable() override;
  void lateUpdate() override;

  float wanted_ = 0, weight_ = 0, rate_ = 10;
  vec2 angles_{0};  // right and up, in degrees, as the neck has turned the head
  Ref<Animator> animator_;
};

}  // namespace engine
