#pragma once

#include "engine/component.hpp"

// For objects of the first scene that outlive it.

/// Keeps its object, and is done.
class DontDestroyOnLoad : public engine::Component {
  void wake() override;
};

class DontDestroy : public engine::Component {
  void wake() override { object.keepAcrossScenes(); }
};

/// Of several in one run the first stays: the first scene may be opened again.
class SplashAudio : public engine::Component {
 public:
  static engine::Ref<SplashAudio> sa;

 private:
  void wake() override;
};

/// Stands on the loading scene, which somebody may want to end early.
class LoadingDestroyer : public engine::Component {
 public:
  static engine::Ref<LoadingDestroyer> instance;

  static void UnloadLoadingScene();

 private:
  void wake() override { instance = this; }
};
