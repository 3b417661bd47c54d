#pragma once

#include "engine/global.hpp"

/// The pause screen as a cutscene. `PauseMenu` does without.
class PauseCutScene {
 public:
  static inline engine::Global<PauseCutScene> instance;

  bool cutSceneEnded = false;
};
