#pragma once

#include <functional>

#include "engine/global.hpp"
#include "engine/object.hpp"

/// The first-time tutorial's hints over a match. It never runs.
class TutorialManager {
 public:
  static inline engine::Global<TutorialManager> instance;

  bool isFTUEActive = false;
  /// The back key presses "yes" on a dialog.
  bool skipPaneBool = false;
  engine::Ref<engine::Object> takeRunPanel;
  engine::Ref<engine::Object> speedSelectionInfo;
  engine::Ref<engine::Object> bouncePositionSelectionInfo;

  static bool IsFTUEActive() { return instance && instance->isFTUEActive; }

  void showPopUp() {}
  void showGoodluckScreen() {}
  // Bowling
  void showSideSelection() {}
  void hideSideSelection() {}
  void showBouncePositionSelectionInfo(const std::function<void()>& /*closed*/ = {}) {}
  void updateBouncePosition() {}
  void showSpinSwingSelectionInfo() {}
  void hideSpinSwingSelectionInfo() {}
  void showSpeedSelectionInfo() {}
  void hideSpeedSelectionInfo() {}
  void hidePitchUIInstructions() {}
  // Batting
  void ballTravellingOnPitch() {}
  bool checkForCorrectSwipe(int /*over*/) const { return true; }
  void hideSwipeToPlayShot() {}
  void strafeButtonPressed() {}
  void hideBatsmanStrafeInfo1() {}
  void hideBatsmanStrafeInfo2() {}
  void hideBattingRadarHUDInstructions1() {}
  void hideBattingRadarHUDInstructions2() {}
  void showPlay3Balls() {}
  void hidePlay3Balls() {}
};
