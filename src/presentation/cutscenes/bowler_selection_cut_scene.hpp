#pragma once

#include "engine/single.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// "BLSL": the bowling side chooses the bowler of a new over on the bowlers' card.
class BowlerSelectionCutScene : public engine::Single<BowlerSelectionCutScene, CutScene> {
 public:
  engine::Ref<engine::Object> cam;

  void UpdateCutScene() override {}  // the card ends it
  void StartCutScene() override;
  void EndCutScene() override;
  void ExecuteFunctionalPart() override;
  void MpStartCutScene() override;
  void MpUpdateCutScene() override;
  void MpEndCutScene() override;

 private:
  void wake() override;
  void start() override;
};
