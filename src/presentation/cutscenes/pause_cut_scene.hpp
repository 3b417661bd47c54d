#pragma once

/// The pause screen as a cutscene. Not built yet.
class PauseCutScene {
 public:
  static PauseCutScene* instance;

  bool cutSceneEnded = false;
};
inline PauseCutScene* PauseCutScene::instance = new PauseCutScene;
