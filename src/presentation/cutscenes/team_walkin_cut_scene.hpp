#pragma once

/// Both sides walk in. Not built yet.
class TeamWalkinCutScene {
 public:
  static TeamWalkinCutScene* instance;

  void createPlayers() {}
};
inline TeamWalkinCutScene* TeamWalkinCutScene::instance = new TeamWalkinCutScene;
