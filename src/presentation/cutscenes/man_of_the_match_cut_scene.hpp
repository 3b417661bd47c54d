#pragma once

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "presentation/cutscenes/field_cut_scene.hpp"

namespace engine {
class Animator;
}
class Player;

/// "MOM": the player of the match gets his trophy before the sponsor's board.
class ManOfTheMatchCutScene : public engine::Single<ManOfTheMatchCutScene, FieldCutScene> {
 public:
  engine::Ref<Player> ManOfTheMatchPlayer;

  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  // Each device shows it by itself.
  void MpStartCutScene() override { StartCutScene(); }
  void MpUpdateCutScene() override { UpdateCutScene(); }
  void MpEndCutScene() override { EndCutScene(); }

 private:
  void wake() override;
  void start() override;
  /// Of the side with more runs, also where nobody has won; of the user's where they are level.
  static Player* choosePlayer();
  void SetupScene();
  void showStage(bool shown);
  void updateCam();

  engine::Object& playerPosition = anchor("playerPosition");
  engine::Object& AnchorPosition = anchor("AnchorPosition");
  engine::Object& anchor_Body = anchor("anchor_Body");
  engine::Object& presenter = anchor("presenter");
  engine::Ref<engine::ui::Widget> MOMCanvas;
  engine::Ref<engine::ui::Text> MOMPlayerName;
};

/// What the presenter's movement calls. The trophy stands in the hands of one of the two.
class AnchorAnimationReciver : public engine::Component {
 public:
  engine::Ref<engine::Animator> holder;

  void ChangeTrophyParent();
  void CameraFlashOn();
  void ThrowConfetti();

 private:
  void lateUpdate() override;

  engine::Ref<engine::Animator> before;
  float handedOver = 1;  // from 0 to 1, while both hold it
};
