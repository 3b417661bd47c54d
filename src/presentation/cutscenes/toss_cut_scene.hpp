#pragma once

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// "TOSS": brings the toss into view; the `Toss_Controller` plays it and ends it.
class TossCutScene : public engine::Single<TossCutScene, CutScene> {
 public:
  void StartCutScene() override;
  void UpdateCutScene() override {}
  void EndCutScene() override;
  void resetCutscene() override;
  /// Decides who bats first without a toss, where the mode has its own order.
  void ExecuteFunctionalPart() override;
  void OnReconnect(int playerno) override;
  void MpStartCutScene() override;
  void MpUpdateCutScene() override;
  void MpEndCutScene() override { EndCutScene(); }

  void SetBattingFirst();
  void SetBowlingFirst();

 private:
  void wake() override;
  void start() override;

  engine::ui::Widget& tossScreen = widget<engine::ui::Widget>("tossScreen");
  engine::Ref<engine::Object> cam;
  bool cutSceneStarted = false;  // true once both devices have come here
};
