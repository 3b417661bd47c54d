#pragma once

#include <memory>

#include "ballplay/shot_base.hpp"

namespace engine {
class Animator;
}

/// The batting side's input: strokes and side steps before the hit, the run buttons after it. Speaks for the user and
/// for the computer's batsman.
class BatsmanInputProcessor : public engine::Component {
 public:
  static engine::Ref<BatsmanInputProcessor> bip;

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
  void UserBatting();
  void AIBatting();
  /// One stroke for each delivery, whoever asks.
  void HitShot(engine::vec3 swipeDirection, Kova::Core::BattingSystem::SHOT_TYPE shotType,
               Kova::Core::BattingSystem::SHOT_FOOT footType);
  void changeStateToBowlerRunning();
  void changeStateToBallDelivered();
  void KillStrafeRoutine();
  void MPSetNextShotTimingError();
  void setStrafe(float delta);

  // Running.
  bool onlySIngleRun = false;
  bool canRunButtonFunction = true;
  bool isRunningAIOn = false;
  bool isDiveOn = false;
  bool isON = false;

  void runBtn();
  void runBtn2x();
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
  void runningAIUpdate();

 private:
  void wake() override;
};
