#pragma once

#include "engine/single.hpp"

/// The umpire at square leg. He is there only while recording is on.
class LegUmpire : public engine::Single<LegUmpire> {
 public:
  static inline engine::Ref<LegUmpire>& legUmp = instance;

  engine::Ref<engine::Animator> leg_Animator;

  /// Moves the umpire to his place, which depends on the striker's batting hand, and his camera before him.
  void UpdateLegUmpirePosition();
  void moveUmpireOutOfStadium();
  void ChangeUmpireTextureOnOverComplete();
  void UpdateShadow();

  void PlayDecision(int decision);
  void AlertLegUmpireAnimation();
  void IdleLegUmpireAnimation();
  /// Moves the umpire a step out of the way of a ball that was hit at him. Called in each frame.
  void LegUmpireMovementIfBallComeToward();

 private:
  void wake() override;
  void start() override;
  void update() override;

  float steppedAside_ = 0;  // metres along the pitch
};
