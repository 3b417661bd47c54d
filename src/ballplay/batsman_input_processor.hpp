#pragma once

#include <memory>

#include "ballplay/shot_base.hpp"
#include "engine/input.hpp"
#include "engine/single.hpp"

namespace engine {
class Animator;
}

/// The batting side's input: strokes and side steps before the hit, the run buttons after it. Speaks for the user and
/// for the computer's batsman.
class BatsmanInputProcessor : public engine::Single<BatsmanInputProcessor> {
 public:
  static inline engine::Ref<BatsmanInputProcessor>& bip = instance;

  engine::Ref<engine::Animator> batsmanAnimator;
  float MPDifficultyTimingError = 0;
  bool isStrafeAllowed = false;
  bool isStrafing = false;
  bool forceWontHitFinally = false;  // the computer's batsman misses this one
  float reqSummationToActivateStrafe = 50;
  float strafeSummation = 0;
  bool strafeUsedInThisBall = false;

  // Strokes and side steps.
  void BatsmanStrokeSelectionUpdate();
  /// A frame of the run-up asks nothing more of it.
  void BattingInputUpdate() {}
  void UserBatting();
  void AIBatting();
  /// One stroke for each delivery, whoever asks.
  void HitShot(engine::vec3 swipeDirection, Kova::Core::BattingSystem::SHOT_TYPE shotType,
               Kova::Core::BattingSystem::SHOT_FOOT footType);
  void changeStateToBowlerRunning();
  void changeStateToBallDelivered();
  void KillStrafeRoutine();
  /// How far off the computer's batsman of a realtime match plays the next ball, in metres of its way.
  void MPSetNextShotTimingError();
  void updatePowerMeterAndStrafeDrag();
  void processDrag(const engine::Touch& touch);
  /// How far the finger would have come in one frame.
  static engine::vec2 FixTouchDelta(const engine::Touch& touch);
  /// Steps aside once the drags have added up.
  void setStrafe(float delta);
  void setPowerMeter(float delta);

  // Running; see running_control.cpp.
  bool onlySIngleRun = false;  // no further run on this ball: its buttons stay away
  bool canRunButtonFunction = true;
  bool isRunningAIOn = false;  // the run controls are live, whoever runs
  bool isDiveOn = false;       // the user asked for a dive
  bool isON = false;           // the dive was offered in this run

  void runBtn();
  /// For one of the boosts that the user has bought.
  void runBtn2x();
  static constexpr float kBoost = 1.3f;
  void pressRun(float speedMultiplier);
  void cancelRunBtn();
  void disableDiveOnCilck();
  void enableDive();
  void hideDiveButton();
  void showRunAndCancelRunButtons();
  void hideRunAndCancelRunButtons();
  void hideRunAndCancelRunButtonsRB();
  void showAllRunBtn();
  void hideCancelRunButton();
  void hideRunsButton();
  /// The computer's batsman has played: he thinks anew about running.
  void beginRunningAI();
  /// Each frame after the hit.
  void runningAIUpdate();

 private:
  void wake() override;

  void stepAcross();
  engine::vec3 drawSwipe();

  std::shared_ptr<Kova::Core::Common::BallChar> lastBallForWhichSwipeWasGenerated;
  bool strafeOnce = false;
  float timingError = 0;  // for this ball, outside a realtime match

  // The computer's batsman.
  void runByDistance();
  void runByTime();
  bool staysIn() const;
  bool daresASecond(float timeLeft);
  /// `counted`: from where `sincePress` goes on.
  void decideToRun(float counted);
  bool pressedRunButton = false;
  bool hasThoughtOfASecond = false;
  float sincePress = 0;  // seconds
  float delay = 0;       // seconds since he began to think
  int randomConditionForRunOut = 0;
};
