#pragma once

/// The screen after an innings, when a resumed match goes on there. Not built yet.
class InningOverCutScene {
 public:
  static InningOverCutScene* instance;

  /// As `InningSummary::showInningSummary` takes it.
  int screenToShow = 4;
};
inline InningOverCutScene* InningOverCutScene::instance = new InningOverCutScene;

/// The screen after a session of a Test: 1 lunch, 2 tea, 3 stumps. Not built yet.
class InningDayCutScene {
 public:
  static InningDayCutScene* instance;

  int screenToShow = 1;
};
inline InningDayCutScene* InningDayCutScene::instance = new InningDayCutScene;
