#pragma once

#include "engine/global.hpp"

/// The first scene's controller: others start loading once it is there.
class SplashSceneScript {
 public:
  static inline engine::Global<SplashSceneScript> instance;
};
