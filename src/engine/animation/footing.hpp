#pragma once

#include <array>

#include "engine/animation/posture.hpp"

namespace engine {

/// Puts the feet of a figure where its movement wants them. But a foot that stands stays in its place while the rules
/// move the figure or another movement begins. If it gets too far from where it should be, it takes a step.
class Footing {
 public:
  /// How a movement wants both feet, right and left, in the space of the model.
  using Feet = std::array<Pose, 2>;
  static Feet feetOf(const FigurePose& joints) { return {joints[Joint::footR], joints[Joint::footL]}; }

  /// Corrects the posture. `model` is where the figure stands, and `movement` another number for each movement. A
  /// second call for the same time gives the same result.
  void hold(Posture& posture, FigurePose& joints, Feet wanted, const Pose& model, int movement, double time);
  void forget() { time_ = -1; }

 private:
  /// What holds for both feet in one picture.
  struct Now {
    Pose model;
    float seconds;  // since the last picture
    float speed;    // of the figure, in metres a second
    bool goesOn;    // false in the first picture
    bool begins;    // true for the first one of a movement
    float isUp;     // 0 for who lies or sits, and does not stand on his feet
    float fades;    // what is left of a difference that is no longer needed
  };
  /// All places are in the world.
  struct Foot {
    // How the movement wants it.
    bool stands = false, onBall = false;
    vec3 ball{0}, heel{0}, ankle{0}, goal{0};  // the goal is for the ankle of a foot that is put down
    quat aims = kNoTurn;
    float lowered = 0;  // metres by which it is put down, so that it does not hang above the ground
    // How it is shown, by its ankle.
    vec3 shown{0};
    quat direction = kNoTurn;
    bool isDown = false;
    // How much that differs from what the movement wants.
    vec3 offset{0};
    quat turned = kNoTurn;
    /// True if it has to step over to where a new movement wants it, once the other foot stands.
    bool waits = false;
    // A step.
    float step = 1;       // how much of it is done, 0 to 1
    float takes = 0;      // seconds
    vec3 from{0}, to{0};  // the place where it began, and the offset at its end

    void follow(Pose& wanted, const Now& now);
    void beginMovement(const Now& now);
    void beginStep(vec3 offsetThen, const Now& now);
    float move(const Foot& before, const Foot& other, const Now& now);
    float goOnStepping(const Now& now);
    void stand(const Foot& before, const Foot& other, const Now& now);
  };
  static void show(Foot& foot, Posture& posture, FigurePose& joints, Joint ankle, const Pose& wanted, float lift,
                   const Now& now);

  std::array<Foot, 2> before_, feet_;
  vec3 placeBefore_{0}, place_{0};
  int movementBefore_ = -1, movement_ = -1;
  double timeBefore_ = -1, time_ = -1;
};

}  // namespace engine
