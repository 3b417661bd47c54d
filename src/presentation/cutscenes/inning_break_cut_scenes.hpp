#pragma once

#include "engine/single.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// A break between two parts of a match. Its summary has a next button, which goes on with the match.
class BreakCutScene : public CutScene {
 public:
  /// Which break it is, as `InningSummary::showInningSummary` takes it.
  int screenToShow = -1;

  void UpdateCutScene() override {}
  void EndCutScene() override { hasShownCutScene = true; }
  void ExecuteFunctionalPart() override { markShownAndEnded(); }
};

/// "INNO": the summary of the last innings, when a resumed match goes on after a break.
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
