#pragma once

#include <array>

#include "presentation/cutscenes/field_cut_scene.hpp"

class Player;

/// "WTCN": a bowler who has hit the stumps roars, and his side runs up behind him; after any other wicket three
/// fielders run together.
class WicketCelebrationCutScene : public CutSceneOf<WicketCelebrationCutScene, CutSceneCode::WTCN, FieldCutScene> {
 public:
  bool isBatsmanBowled = false;
  /// The players who celebrate: the bowler, the captain, and others until there are three.
  std::array<engine::Ref<Player>, 3> players;
  /// Which of three celebrations is shown, each with its own place and cameras. It is never the same twice running.
  int way = 0;

  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  void resetCutscene() override { markShownAndEnded(); }
  void ExecuteFunctionalPart() override;

 private:
  void lateUpdate() override;
  void CheckCaseForOut();
  void CreatePlayer();
  void showBowler();
  void showThree();
  void updateCam();
  void filmBowler(engine::vec3 body);
  void filmThree();
  /// Sets after how many balls the next celebration may come.
  void countAnew();

  float side = 1;  // the side to which the camera goes: 1 or -1
};
