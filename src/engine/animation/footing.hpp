#pragma once

#include <array>

#include "engine/animation/posture.hpp"

namespace engine {

/// Keeps the feet of a figure in place while the rules move it or one movement blends into another. A foot that gets
/// too far behind takes a step.
class Footing {
 public:
  /// Corrects the posture. `model` is where the figure stands, `now` the time. A second call for the same time gives
  /// the same result.
  void hold(Posture& posture, FigurePose& joints, const Pose& model, double now);

 private:
  struct Foot {
    bool stands = false, onBall = false;
    vec3 at{0};      // in the world: where the movement alone would put the sole
    vec3 offset{0};  // how far the sole is from there
    vec3 from{0};    // the offset when the step began
    float step = 1;  // how much of the step is done, 0 to 1
  };
  std::array<Foot, 2> before_, feet_;
  vec3 placeBefore_{0}, place_{0};
  double timeBefore_ = -1, time_ = -1;
};

}  // namespace engine
