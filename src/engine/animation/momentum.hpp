#pragma once

#include <array>

#include "engine/animation/posture.hpp"

namespace engine {

/// Brings a body from one movement into the next as a man gets there: with the speed that he has, and no faster than he
/// can. What the next movement wants is shown at once, and with it how far the body still is from there, which fades.
class Momentum {
 public:
  struct Movement {
    int number = -1;         // another one for each that begins
    float over = 0;          // the least time, in seconds, in which the body gets there
    float untilContact = 0;  // seconds until the hands must be where the movement has them; below 0 they need not
    bool strains = false;    // a man who strikes, throws or catches is faster
    float pushesUp = 0;      // 1 for who sets off at a run: he pushes himself up with his first step
    quat heading = kNoTurn;  // of the man, in the world
  };

  /// The body was placed somewhere: nothing of what it did goes on.
  void forget() { last_.at = latest_.at = -1; }
  /// Changes what the movement wants now into what the body shows. `soon` tells what it will want `kSoon` seconds
  /// later. Returns false where both are the same.
  template <class Soon>
  bool carry(Posture& wanted, const Movement& movement, double now, Soon soon) {
    if (movement.number != movement_.number) begin(wanted, soon(), movement, now);
    return addRest(wanted, movement.heading, now);
  }
  /// How far the body still is beside the place of the movement, if that was more than a step. The feet are there, too.
  vec3 aside(const Movement& movement, double now) const;
  /// Where the hips of a man who strikes can be by now, on their way to where the stroke wants them.
  vec3 hipsInTime(vec3 wanted, double now) const;
  /// Tells what was shown in the end.
  void remember(const Posture& posture, double now);

  static constexpr float kSoon = 1.0f / 60;

 private:
  struct Frame {
    Posture posture;
    double at = -1;
  };
  /// How far a part of the body is from where it should be, and how fast it goes away from there.
  struct Rest {
    vec3 way{0}, speed{0};
  };
  void limitSwing();
  static vec3 restOf(const Rest& rest, float takes, float since);
  bool addRest(Posture& wanted, quat heading, double now) const;
  vec3 restOfHips(quat heading, float since) const;
  void begin(const Posture& wanted, const Posture& soon, const Movement& movement, double now);

  Movement movement_;
  double began_ = -1;
  float trunkTakes_ = 0, armsTake_ = 0;  // seconds
  Rest hips_;
  std::array<Rest, kBodyJoints> turns_;
  float rightHeld_ = 0, leftHeld_ = 0;
  Frame before_, last_, latest_;
};

}  // namespace engine
