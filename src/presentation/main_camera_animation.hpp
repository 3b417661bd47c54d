#pragma once

#include "engine/component.hpp"

namespace engine {
class Camera;
}

/// How the gameplay camera closes in on the batsman during the run-up of one type of bowler.
struct bowlingCameraConfiguration {
  float IncrementalDivider;     // seconds in which the zoom reaches full speed
  float inititialLerpVariable;  // of that speed, when the bowler sets off
  float TargetCameraFieldOfView;
  float LerpMultiplier;  // share of the way that is done in a frame at full speed
  float minZoom, maxZoom;
  bool fast;                   // always turns towards the batsman
  float compareToFOV;          // others do while they see more than this
  float rotationalMultiplier;  // metres above the wicket that it turns to
};

/// The broadcast view from behind the bowler's arm: still while he waits, closer with his run-up, then with the ball.
class MainCameraAnimation : public engine::Component {
 public:
  static engine::Ref<MainCameraAnimation> instance;

  /// The innings waits this long with each new delivery, and `isPlaying` meanwhile.
  float HaltDuration = 0.1f;
  bool isPlaying = false;

  // Where the camera stands still: close to stumps, and to the fielder who catches.
  float stumpRadius = 1;
  float fielderRadius = 2;

  float boundryFovMultiplier = 0.9f;
  // How closely it follows the ball: 3.5 and more stay with it in every frame.
  float smoothTime = 20;
  float rotationLerpVar = 20;
  engine::vec3 offset{0, 10, -65};
  engine::vec3 rotOffset{0, 1, 0};
  engine::vec3 right{55, 20, -25};  // for a straight hit

  // Of this ball.
  float lerpVariable = 0;
  float holdTime = 0;
  bool canMove = true;
  bool constraintsSet = false;
  bool isInLowerField = false;
  bool inPosition = false;
  bool startRot = false;
  bool fielderRunning = false;
  float angle = 0;

  /// A new delivery is being chosen.
  void startAnimation();
  void SetCanMove(bool value) { canMove = value; }

  void configure(const engine::Attributes& attributes) override;

 private:
  void wake() override { instance = this; }
  void lateUpdate() override;

  engine::Routine halt();
  void waitForBowler();
  void closeIn();
  void followBall();
  void chooseSide();
  /// The ball, the fielder who runs with it, or nothing to follow.
  const engine::Object* target();
  void follow(engine::vec3 target);

  engine::Camera& camera = findCamera();
  engine::Camera& findCamera() const;
};
