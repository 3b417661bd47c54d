#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"

// Further cameras that keep the ball, a fielder or one player in their picture.

/// A camera behind the fielder who goes for the ball. Runs while its object is shown.
class fielderCam : public engine::Single<fielderCam> {
 public:
  static inline engine::Ref<fielderCam>& fc = instance;
  static constexpr float camHeight = 2.5f;
  static constexpr float camDistanceFromFielder = 14;

  float translationSmoothing = 4;
  float rotationSmoothing = 6;
  int randomAngle = 0;  // degrees around the fielder, new for each delivery

  void generateNewRandom();

 private:
  void wake() override;
  void enable() override;
  void update() override;
  void move(float placeShare, float turnShare);
};

/// Follows the ball from a fixed base, on the side of the ground that its kind names. Its camera is below it.
class CamMover : public engine::Component {
 public:
  engine::Ref<engine::Object> target;
  // The kind of this camera. The first flag that is set counts, in this order.
  bool isLeftCam = false;
  bool isRightCam = false;
  bool isForwardRightCam = false;
  bool isForwardLeftCam = false;
  bool isBackRightCam = false;
  bool isBackLeftCam = false;

  float translationSmoothing = 2;
  float rotationSmoothing = 5;
  engine::vec3 beginPos{0};
  engine::vec3 t{0};  // where the camera moves to
  engine::Ref<engine::Camera> cam;

  // The view from which a right camera starts when it becomes the main one.
  float oldCamFov = 0;
  engine::vec3 oldCamPosition{0};
  engine::quat oldCamRotation = engine::kNoTurn;
  float timeSinceSwitched = 0;

  void setBeginingCamParameters(const engine::Camera& switchingFromCamera);

  void configure(const engine::Attributes& attributes) override;

 private:
  void wake() override;
  void start() override;
  void enable() override;
  void lateUpdate() override;
  void zoom();
  engine::vec3 place(engine::vec3 ball) const;
  void move(float placeShare, float turnShare);
};

/// A camera that stands still, and turns and zooms to the ball.
class WatchTarget : public engine::Component {
 public:
  engine::Ref<engine::Camera> cam;

 private:
  void wake() override;
  void update() override;
};

/// Puts the stands behind the ball out of focus in a long lens: against sharp faces nobody could follow the ball.
class SoftStands : public engine::Component {
 private:
  void lateUpdate() override;
};

/// Shows one object alone, by taking it to a layer of its own.
class FocusCam : public engine::Component {
 public:
  static constexpr int FocusedLayer = 9;

  engine::Ref<engine::Object> currentlyFocused;

  void SetFocused(engine::Object* object);
  void ResetFocus();

 private:
  void wake() override;
  void disable() override { restore(); }
  void restore();

  std::vector<std::pair<engine::Ref<engine::Object>, int>> previousLayers;
};

/// Lets a camera drift slowly up or forward.
class CamInterpolation : public engine::Component {
 public:
  engine::Ref<engine::Object> mainCam;
  bool Up = false;
  bool Forward = false;
  float InpSpeed = 0.3f;

  void configure(const engine::Attributes& attributes) override;

 private:
  void update() override;
};
