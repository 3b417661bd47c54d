#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"

/// Decides which camera shows the match: the main one, or that of a cutscene.
class CamManager : public engine::Single<CamManager> {
 public:
  static inline engine::Ref<CamManager>& cm = instance;

  /// Covers the picture between the set-up and the walk-in. It belongs to a screen.
  engine::Ref<engine::Object> transitionScreen;

  engine::Object& gamePlayCam = anchor("gamePlayCam");
  engine::Object& umpireCam = anchor("UmpireCam");
  engine::Object& legUmpCam = anchor("LegUmpire");
  engine::Object& hawkEyeCam = anchor("hawkEyeCam");
  engine::Object& replayCam = anchor("replayCam");
  engine::Object& drsBatsmanCam = anchor("drsBatsmanCam");
  engine::Object& drsFielderCam = anchor("drsFielderCam");

  engine::Ref<engine::Camera> currentMainCamera;
  engine::Ref<engine::Object> cutSceneCam;  // the cutscene camera that was shown last
  bool isCsCamActivated = false;
  bool isGpCamActivated = true;

  /// True while the gameplay camera is the main one, and is shown.
  bool showsPlay() const;

  void activateCutSceneCam(engine::Object* camera);
  /// Returns to the main camera. After an umpire's camera the words of his decision disappear too.
  void deactivateCutSceneCam(engine::Object* camera);
  void activateReplayCam(engine::Object& camera);
  void deactivateReplayCam(engine::Object& camera);
  /// Makes another camera the main one.
  void switchToCamera(engine::Object& camera);
  void DeactivateAllCameras();
  void ActivateAllCameras();

 private:
  void wake() override;
  void update() override;
};

/// The camera that is shown while the match is set up.
class BeginningCamera : public engine::Single<BeginningCamera> {
 public:
  void Hide() { object.hide(); }
  void Show() { object.show(); }
};

/// A black cover over the whole picture.
class BlackScreen : public engine::Single<BlackScreen> {
 public:
  static inline engine::Ref<BlackScreen>& bs = instance;

 private:
  void wake() override;
};

/// Letterboxes its camera's picture on a screen narrower than 16:9. The shape is that of `CompleteCoverageCamera`.
class CamViewportAdjustToAspect : public engine::Component {
 public:
  float aspectRatio1 = 1.7777778f;
  float aspectRatio2 = 1.3333334f;
  float aspectRatio = 0;
  engine::Ref<engine::Camera> CompleteCoverageCamera;
  engine::Ref<engine::Camera> cam;

 private:
  void wake() override;
  void start() override;
};

/// Shows one of several cameras after the other. Each tap changes to the next.
class CameraSwitcher : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Object>> cameraList;
  int activeIndex = 0;

 private:
  void update() override;
};
