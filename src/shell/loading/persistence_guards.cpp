#include "shell/loading/persistence_guards.hpp"

#include "core/debugging/my_debug.hpp"

ENGINE_COMPONENT(DontDestroyOnLoad)
ENGINE_COMPONENT(DontDestroy)
ENGINE_COMPONENT(SplashAudio)
ENGINE_COMPONENT(LoadingDestroyer)

void DontDestroyOnLoad::wake() {
  object.keepAcrossScenes();
  later(0.1f, [this] { destroy(); });
}

void SplashAudio::wake() {
  if (sa != this) return object.destroy();
  object.keepAcrossScenes();
}

void LoadingDestroyer::UnloadLoadingScene() {
  if (!instance) return;
  instance->object.destroy();
  MyDebug::log("Unloading scene");
}
