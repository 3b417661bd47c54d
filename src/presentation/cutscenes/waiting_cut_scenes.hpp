#pragma once

#include "engine/single.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// A cutscene that only waits, in game time.
class HoldTimeCutScene : public engine::Single<HoldTimeCutScene, CutScene> {
 public:
  float holdTime = 4;
  float t = 0;

  void StartCutScene() override { t = 0; }
  void UpdateCutScene() override;
  void EndCutScene() override { hasShownCutScene = true; }
  void resetCutscene() override;
};

/// "ECS": shows nothing, and offers the first-time tutorial at its end.
class EmptyCutScene : public engine::Single<EmptyCutScene, CutScene> {
 public:
  void StartCutScene() override {}
  void EndCutScene() override;
  void resetCutscene() override;
  void MpStartCutScene() override { StartCutScene(); }
  void MpUpdateCutScene() override { UpdateCutScene(); }
  void MpEndCutScene() override { EndCutScene(); }

 private:
  void wake() override;
};
