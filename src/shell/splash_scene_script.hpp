#pragma once

/// The first scene's controller: others start loading once it is there.
class SplashSceneScript {
 public:
  static SplashSceneScript* instance;
};
inline SplashSceneScript* SplashSceneScript::instance = new SplashSceneScript;
