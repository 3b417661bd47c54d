#pragma once

#include <string>

#include "presentation/cutscenes/field_cut_scene.hpp"

class Player;

/// "BT50": a batsman raises his bat for a fifty or a hundred.
class CurrentBatsman50Or100 : public CutSceneOf<CurrentBatsman50Or100, CutSceneCode::BT50, FieldCutScene> {
 public:
  engine::Ref<Player> batsman;
  int cameraStyle = 2;  // 3 looks from the other end
  /// The role of the batsman to celebrate: striker or runner.
  std::string playerRole;

  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;

 private:
  void makeRoom() const;
  void showCard() const;
  void updateCam();

  float height = 0, aside = 0;
};
