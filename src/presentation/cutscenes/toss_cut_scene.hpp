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
  /// The two modes without a toss have their own order.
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
  bool cutSceneStarted = false;  // both devices have come here
};
