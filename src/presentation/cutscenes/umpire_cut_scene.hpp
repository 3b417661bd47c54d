#pragma once

#include "engine/routine.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// "UMP": an umpire signals his decision under his own camera, and a pop-up names it.
class UmpireCutScene : public CutSceneOf<UmpireCutScene, CutSceneCode::UMP> {
 public:
  static constexpr float normalSpeed = 1;
  /// How much faster the umpire moves after a review, which has kept everybody waiting.
  static constexpr float animationSpeedUp = 1.43f;

  /// One of `UmpDecisions`.
  int selectedDecision = -2;

  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  void ExecuteFunctionalPart() override;
  void MpStartCutScene() override;
  void MpUpdateCutScene() override;
  void MpEndCutScene() override;

  /// Seconds since the signal began; 0 before that.
  float shownFor() const { return shownFor_; }
  void ShowDecisionWithUmpire(int decision);
  void ActivateLeg_UmpireCam();

 private:
  struct Signal;

  void start() override;
  engine::Routine RunUmpireAnimation(const Signal& signal);
  engine::Routine RunLegUmpireAnimation(const Signal& signal);
  static void play(engine::Animator& umpire, const Signal& signal);

  bool animationstarted = false;
  float shownFor_ = 0;
};
