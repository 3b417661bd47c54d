#pragma once

#include "engine/object.hpp"

/// Switches between the gameplay camera and those of the cutscenes. There is only the first.
class CamManager {
 public:
  static CamManager* cm;

  engine::Ref<engine::Object> transitionScreen;

  /// The main camera is the gameplay camera, and it shows.
  bool showsPlay() const { return true; }
  void activateCutSceneCam(engine::Object* /*camera*/) {}
  void deactivateCutSceneCam(engine::Object* /*camera*/) {}
};
inline CamManager* CamManager::cm = new CamManager;

/// The gameplay camera's own moves.
class MainCameraAnimation {
 public:
  static MainCameraAnimation* instance;

  /// The view of the bowler at his mark is not taken yet.
  bool isPlaying = false;

  void startAnimation() {}
};
inline MainCameraAnimation* MainCameraAnimation::instance = new MainCameraAnimation;

/// The view while the match is set up.
class BeginningCamera {
 public:
  static BeginningCamera* instance;

  void Hide() {}
  void Show() {}
};
inline BeginningCamera* BeginningCamera::instance = new BeginningCamera;
