#pragma once

#include "presentation/cutscenes/cut_scene.hpp"

/// A cutscene that only waits, in game time.
class HoldTimeCutScene : public CutScene {
 public:
  static engine::Ref<HoldTimeCutScene> instance;

  float holdTime = 4;
  float t = 0;

  void StartCutScene() override { t = 0; }
  void UpdateCutScene() override;
  void EndCutScene() override { hasShownCutScene = true; }
  void resetCutscene() override;
  void ExecuteFunctionalPart() override { markShownAndEnded(); }

 private:
  void wake() override { instance = this; }
};

/// "ECS": shows nothing, and offers the first-time tutorial at its end.
class EmptyCutScene : public CutScene {
 public:
  static engine::Ref<EmptyCutScene> instance;

  void StartCutScene() override {}
  void UpdateCutScene() override {}
  void EndCutScene() override;
  void resetCutscene() override;
  void ExecuteFunctionalPart() override { markShownAndEnded(); }
  void MpStartCutScene() override { StartCutScene(); }
  void MpUpdateCutScene() override { UpdateCutScene(); }
  void MpEndCutScene() override { EndCutScene(); }

 private:
  void wake() override;
};
