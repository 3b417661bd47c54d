#pragma once

#include <array>

#include "engine/animation/posture.hpp"

namespace engine {

/// Puts the feet of a figure where its movement wants them, but keeps a foot in place that stands on the ground, while
/// the rules move the figure or another movement begins. A foot that gets too far behind takes a step.
class Footing {
 public:
  /// How a movement wants both feet, right and left, in the space of the model.
  using Feet = std::array<Pose, 2>;
  static Feet feetOf(const FigurePose& joints) { return {joints[Joint::footR], joints[Joint::footL]}; }

  /// Corrects the posture. `model` is where the figure stands, `now` the time, and `movement` another number for each
  /// movement. A second call for the same time gives the same result.
  void hold(Posture& posture, FigurePose& joints, const Feet& wanted, const Pose& model, int movement, double now);
  void forget() { time_ = -1; }

 private:
  struct Foot {
    bool stands = false, onBall = false;
    vec3 at{0};               // in the world: where the movement alone would put the sole
    vec3 shown{0};            // in the world: the ankle in the last picture
    quat turn{1, 0, 0, 0};    // the foot in the last picture
    vec3 offset{0};           // how far the foot is from where the movement wants it
    quat turned{1, 0, 0, 0};  // and how it is turned against that
    vec3 from{0}, to{0};      // the offset at the beginning and at the end of a step
    float step = 1;           // how much of the step is done, 0 to 1
    float takes = 0;          // seconds for the whole step
  };
  std::array<Foot, 2> before_, feet_;
  vec3 placeBefore_{0}, place_{0};
  int movementBefore_ = -1, movement_ = -1;
  double timeBefore_ = -1, time_ = -1;
};

}  // namespace engine
