#pragma once

#include "engine/component.hpp"
#include "engine/single.hpp"

// For objects of the first scene that outlive it.

/// Keeps its object, and is done.
class DontDestroyOnLoad : public engine::Component {
  void wake() override;
};

class DontDestroy : public engine::Component {
  void wake() override { object.keepAcrossScenes(); }
};

/// Of several in one run the first stays: the first scene may be opened again.
class SplashAudio : public engine::Single<SplashAudio> {
 public:
  static inline engine::Ref<SplashAudio>& sa = instance;

 private:
  void wake() override;
};

/// Stands on the loading scene, which somebody may want to end early.
class LoadingDestroyer : public engine::Single<LoadingDestroyer> {
 public:
  static void UnloadLoadingScene();
};
