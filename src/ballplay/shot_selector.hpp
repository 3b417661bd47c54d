#pragma once

#include <string_view>

#include "ballplay/shot_base.hpp"
#include "ballplay/stroke.hpp"
#include "ballplay/temper.hpp"
#include "engine/single.hpp"

namespace engine {
class Animator;
}
namespace engine::ui {
class Text;
}

/// Plays the stroke that answers the batsman's input, so that the bat is there when the ball is.
class ShotSelector : public engine::Single<ShotSelector> {
 public:
  using ShotBase = Kova::Core::BattingSystem::ShotBase;
  using SHOT_TYPE = Kova::Core::BattingSystem::SHOT_TYPE;
  using SHOT_FOOT = Kova::Core::BattingSystem::SHOT_FOOT;

  static inline engine::Ref<ShotSelector>& ss = instance;

  engine::Ref<ShotBase> maxScoreShot;  // the chosen stroke
  SHOT_TYPE maxScoreShotType = SHOT_TYPE::NONE;
  Kova::Core::BattingSystem::Intent intent;  // the computer's with this ball
  engine::vec3 playerSwipeDirection{0};
  float ballPositionWhenSwiped = 0;  // its depth
  float timeToReachPerfectFrame = 0;
  engine::Ref<engine::Animator> batsmanAnimator;
  /// For developers: where a joystick stroke will meet the ball, or far aside.
  engine::Object& meetingPoint = *new engine::Object("meetingPoint", &object);
  /// The input that it was chosen for.
  Kova::Core::BattingSystem::ShotCalculationInputs inputs;
  /// The user's at this ball, as the other device of a realtime match is told it.
  std::optional<Stroke> stroke;

  /// False where no stroke was feasible.
  bool CheckAndHitPossibleShot(engine::vec3 swipeDirection, engine::Animator& animator, SHOT_TYPE shotType,
                               SHOT_FOOT foot);
  /// Also the peer's, in a realtime match.
  void hitShot(ShotBase& shot);
  /// Starts the chosen stroke: at once, when the ball has come, or as what is left of it when it is far out of time.
  void SetShotTrigger(engine::Animator& animator, int parameter, float animationSpeedRequiredToHit);
  ShotBase* GetShotFromName(std::string_view name) const;
  /// Degrees, by the kind of stroke that was asked for.
  float GetElevationJoystick(float minElevation, float maxElevation) const;
  void ResetShotText();

  float maxShotScore() const;
  void setMaxShotScore(float score);

 private:
  void wake() override;

  Kova::Core::BattingSystem::ShotCalculationInputs inputsFor(SHOT_TYPE shotType, SHOT_FOOT foot) const;
  void showShotText();
  void tellPeer(engine::vec3 swipeDirection, SHOT_TYPE shotType, SHOT_FOOT foot);
  engine::Routine HitShot(engine::Ref<engine::Animator> animator, int parameter);

  // For developers; absent outside a match.
  engine::Ref<engine::ui::Text> ShotDebugText, shotDebugText2;
};
