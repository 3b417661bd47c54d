#pragma once

#include "presentation/cutscenes/cut_scene.hpp"

/// "BLSL": the bowling side chooses the bowler of a new over on the bowlers' card.
class BowlerSelectionCutScene : public CutSceneOf<BowlerSelectionCutScene, CutSceneCode::BLSL> {
 public:
  engine::Ref<engine::Object> cam;

  void StartCutScene() override;
  void EndCutScene() override;
  void ExecuteFunctionalPart() override;
  void MpStartCutScene() override;
  void MpUpdateCutScene() override;
  void MpEndCutScene() override;

 private:
  void start() override;
};
