#pragma once

#include "engine/animation/animator.hpp"
#include "engine/random.hpp"

namespace engine {

class Camera;
class HeadLook;

/// Brings the face of the figure on this object, or just below it, to life: it shows what the played state names,
/// blinks, looks at things and people, and speaks. Only where a camera shows it large enough to be read.
class Face : public Component {
 private:
  void enable() override;
  void disable() override;
  void lateUpdate() override;

  const Camera* reader() const;
  Pose eyes() const;
  vec2 gaze(const Camera& lens) const;
  FaceShape spoken(FaceShape shape) const;
  float blink(float seconds);

  Ref<Animator> animator_;
  Ref<HeadLook> neck_;
  Random random_;  // its own, so that other random numbers do not depend on the camera
  FaceShape shape_;
  double readAt_ = -1;
  float untilBlink_ = 0, untilGlance_ = 0;  // seconds
  vec2 aside_{0};                           // how far beside their target the eyes look, in degrees
};

}  // namespace engine
