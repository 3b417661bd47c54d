#pragma once

#include <string_view>

/// The one switch between scenes. No loading screen stands in between yet.
class ScreenManager {
 public:
  static ScreenManager* sm;

  void LoadGameScene(std::string_view levelname, std::string_view lastLoadedScene, bool fromMP = false);
};
inline ScreenManager* ScreenManager::sm = new ScreenManager;

/// Frees at quiet moments what frees itself nowhere else: the textures of sides and grounds that are gone.
class GarbageCollection {
 public:
  static GarbageCollection* instance;

  void collectGC(int seconds);
};
inline GarbageCollection* GarbageCollection::instance = new GarbageCollection;

/// What the main menu must know about the match that was left.
class ReturningFromGameScene {
 public:
  static ReturningFromGameScene* instance;

  bool PvpReturningFromGameScene = false;
  bool mpIsReturningFromGameScene = false;
};
inline ReturningFromGameScene* ReturningFromGameScene::instance = new ReturningFromGameScene;

/// The lines of the loading screen.
struct LoadingScreenMessage {
  static inline bool calledFromGamescene = false;
};
