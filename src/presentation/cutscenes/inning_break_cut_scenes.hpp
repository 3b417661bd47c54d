#pragma once

#include "presentation/cutscenes/cut_scene.hpp"

/// A break between two parts of a match. Its summary has a next button, which goes on with the match.
class BreakCutScene : public CutScene {
 public:
  /// Which break it is, as `InningSummary::showInningSummary` takes it.
  int screenToShow = -1;

  void EndCutScene() override { hasShownCutScene = true; }
};

/// "INNO": the summary of the last innings, when a resumed match goes on after a break.
class InningOverCutScene : public CutSceneOf<InningOverCutScene, CutSceneCode::INNO, BreakCutScene> {
 public:
  void StartCutScene() override;
};

/// "INND": lunch, tea and the close of a Test's day.
class InningDayCutScene : public CutSceneOf<InningDayCutScene, CutSceneCode::INND, BreakCutScene> {
 public:
  void StartCutScene() override;
};
