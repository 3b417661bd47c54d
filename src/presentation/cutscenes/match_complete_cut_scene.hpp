#pragma once

#include <vector>

#include "presentation/cutscenes/field_cut_scene.hpp"

class Player;
class Team;

/// "MTCN": the winners celebrate. These are the two batsmen who have reached the target, or the eleven who have
/// defended it and walk off together.
class MatchCompleteCutScene : public CutSceneOf<MatchCompleteCutScene, CutSceneCode::MTCN, FieldCutScene> {
 public:
  bool isPlaying = false;
  bool playingBatsmanCase = false;
  std::vector<engine::Ref<Player>> teamplayers;

  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  // In a realtime match each device shows the cutscene by itself.
  void MpStartCutScene() override { StartCutScene(); }
  void MpUpdateCutScene() override { UpdateCutScene(); }
  void MpEndCutScene() override { EndCutScene(); }

 private:
  void showBatsmen(const Team& side);
  void showBeaten(const Team& side);
  void showEleven(const Team& side);
  static void tellWinner(const Team& side);
  void updateCam();

  engine::vec3 vCamFollow{0};  // the point that the camera watches, and that the eleven walk with
};
