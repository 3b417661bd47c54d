#pragma once

#include <string_view>

#include "ballplay/shot_base.hpp"

namespace engine {
class Animator;
}

/// Plays the stroke that answers the batsman's input, so that the bat is there when the ball is.
class ShotSelector : public engine::Component {
 public:
  using ShotBase = Kova::Core::BattingSystem::ShotBase;
  using SHOT_TYPE = Kova::Core::BattingSystem::SHOT_TYPE;
  using SHOT_FOOT = Kova::Core::BattingSystem::SHOT_FOOT;

  static engine::Ref<ShotSelector> ss;

  engine::Ref<ShotBase> maxScoreShot;  // the chosen stroke
  SHOT_TYPE maxScoreShotType = SHOT_TYPE::NONE;
  engine::vec3 playerSwipeDirection{0};
  float ballPositionWhenSwiped = 0;  // its depth
  bool hitStarted = false;
  float deltatime = 0;
  float timeToReachPerfectFrame = 0;
  engine::Ref<engine::Animator> batsmanAnimator;

  /// False where no stroke was feasible.
  bool CheckAndHitPossibleShot(engine::vec3 swipeDirection, engine::Animator& animator, SHOT_TYPE shotType,
                               SHOT_FOOT foot);
  void hitShot(ShotBase& shot);
  void SetShotTrigger(engine::Animator& animator, int parameter, float animationSpeedRequiredToHit);
  ShotBase* GetShotFromName(std::string_view name) const;
  float GetElevationJoystick(float minElevation, float maxElevation) const;
  void ResetShotText();

  float maxShotScore() const;
  void setMaxShotScore(float score);

 private:
  void wake() override;
};
