#pragma once

#include "engine/ui/widget.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// "TOSS": brings the toss into view; the `Toss_Controller` plays it and ends it.
class TossCutScene : public CutSceneOf<TossCutScene, CutSceneCode::TOSS> {
 public:
  void StartCutScene() override;
  void EndCutScene() override;
  void resetCutscene() override;
  /// Decides who bats first without a toss, where the mode has its own order.
  void ExecuteFunctionalPart() override;
  void OnReconnect(int playerno) override;
  void MpStartCutScene() override { awaitPeer(); }
  void MpUpdateCutScene() override { updateWithPeer(tossScreen.isShown()); }
  void MpEndCutScene() override { EndCutScene(); }

  void SetBattingFirst();
  void SetBowlingFirst();

 private:
  void start() override;

  engine::ui::Widget& tossScreen = widget<engine::ui::Widget>("tossScreen");
  engine::Ref<engine::Object> cam;
};
