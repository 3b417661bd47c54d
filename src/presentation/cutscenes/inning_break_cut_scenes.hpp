#pragma once

#include "engine/global.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"

/// The screen after an innings, when a resumed match goes on there. Not built yet.
class InningOverCutScene {
 public:
  static inline engine::Global<InningOverCutScene> instance;

  /// As `InningSummary::showInningSummary` takes it.
  int screenToShow = 4;

  void EndCutSceneFromOutside() { (*CutSceneManager::csm)[CutSceneCode::INNO].cutSceneEnded = true; }
};

/// The screen after a session of a Test: 1 lunch, 2 tea, 3 stumps. Not built yet.
class InningDayCutScene {
 public:
  static inline engine::Global<InningDayCutScene> instance;

  int screenToShow = 1;

  void EndCutSceneFromOutside() { (*CutSceneManager::csm)[CutSceneCode::INND].cutSceneEnded = true; }
};
