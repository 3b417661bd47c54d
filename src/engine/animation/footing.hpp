#pragma once

#include <array>

#include "engine/animation/posture.hpp"

namespace engine {

/// Keeps a man's feet where they stand while rules move him, or while one movement becomes another. What gets too far
/// from under him takes a step.
class Footing {
 public:
  /// `model` is where the figure stands, `now` the time. Asked again at the same time, it answers the same.
  void hold(Posture& posture, FigurePose& joints, const Pose& model, double now);

 private:
  struct Foot {
    bool stands = false, onBall = false;
    vec3 at{0};      // in the world, where the movement alone would have its sole
    vec3 offset{0};  // how far from there it is
    vec3 from{0};    // the offset when the step began
    float step = 1;  // how much of it is done
  };
  std::array<Foot, 2> before_, feet_;
  vec3 placeBefore_{0}, place_{0};
  double timeBefore_ = -1, time_ = -1;
};

}  // namespace engine
