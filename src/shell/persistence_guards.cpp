#include "shell/persistence_guards.hpp"

#include "core/my_debug.hpp"

ENGINE_COMPONENT(DontDestroyOnLoad)
ENGINE_COMPONENT(DontDestroy)
ENGINE_COMPONENT(SplashAudio)
ENGINE_COMPONENT(LoadingDestroyer)

engine::Ref<SplashAudio> SplashAudio::sa;
engine::Ref<LoadingDestroyer> LoadingDestroyer::instance;

void DontDestroyOnLoad::wake() {
  object.keepAcrossScenes();
  later(0.1f, [this] { destroy(); });
}

void SplashAudio::wake() {
  if (sa) return object.destroy();
  sa = this;
  object.keepAcrossScenes();
}

void LoadingDestroyer::UnloadLoadingScene() {
  if (!instance) return;
  instance->object.destroy();
  MyDebug::log("Unloading scene");
}
