#pragma once

#include "engine/single.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// A break, told by a summary whose next button goes on with the match.
class BreakCutScene : public CutScene {
 public:
  /// As `InningSummary::showInningSummary` takes it.
  int screenToShow = -1;

  void UpdateCutScene() override {}
  void EndCutScene() override { hasShownCutScene = true; }
  void ExecuteFunctionalPart() override { markShownAndEnded(); }
};

/// "INNO": the innings before, when a resumed match goes on after a break.
class InningOverCutScene : public engine::Single<InningOverCutScene, BreakCutScene> {
 public:
  void StartCutScene() override;

 private:
  void wake() override;
};

/// "INND": lunch, tea and the close of a Test's day.
class InningDayCutScene : public engine::Single<InningDayCutScene, BreakCutScene> {
 public:
  void StartCutScene() override;

 private:
  void wake() override;
};
