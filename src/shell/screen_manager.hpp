#pragma once

#include <string_view>

#include "engine/global.hpp"

/// The one switch between scenes. No loading screen stands in between yet.
class ScreenManager {
 public:
  static inline engine::Global<ScreenManager> sm;

  void LoadGameScene(std::string_view levelname, std::string_view lastLoadedScene, bool fromMP = false);
};

/// Frees at quiet moments what frees itself nowhere else: the textures of sides and grounds that are gone.
class GarbageCollection {
 public:
  static inline engine::Global<GarbageCollection> instance;

  void collectGC(int seconds);
};

/// What the main menu must know about the match that was left.
class ReturningFromGameScene {
 public:
  static inline engine::Global<ReturningFromGameScene> instance;

  bool PvpReturningFromGameScene = false;
  bool mpIsReturningFromGameScene = false;
};

/// The lines of the loading screen.
struct LoadingScreenMessage {
  static inline bool calledFromGamescene = false;
};
