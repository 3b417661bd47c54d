#pragma once

#include <functional>

#include "engine/component.hpp"
#include "engine/global.hpp"
#include "engine/time.hpp"

/// The first-time tutorial's hints over a match. It never runs: nothing but the hints' own buttons shows one.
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
  void showPitchUIInstructions();
  void hidePitchUIInstructions() { hide("pitchUIInstructions"); }
  void dragEndedBouncePosition() {
    if (onHiddenBouncePositionSelection) onHiddenBouncePositionSelection();
  }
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
  /// Lends a reverse shot to whoever has none.
  void showSpecialShot();
  /// After the second ball of the first over that the computer bowls.
  void hideSpecialShot();

  void showTutorialCompletedToast() { show("tutorialCompletedToast"); }
  void hideTutorialCompletedToast() { hide("tutorialCompletedToast"); }
  /// Leaves the match.
  void skipBtn();
  void tutorialOffButton();

 private:
  /// The match stands still under a hint.
  void show(std::string_view hint);
  void hide(std::string_view hint);

  std::function<void()> onHiddenBouncePositionSelection;
  engine::Ref<engine::Object> hints;
  engine::time::Hold stopped;
};

/// The screen of the hints; passes on what its buttons ask for.
class TutorialHints : public engine::Component {
 public:
  void skipBtn() { TutorialManager::instance->skipBtn(); }
  void tutorialOffButton() { TutorialManager::instance->tutorialOffButton(); }
  void hidePitchUIInstructions() { TutorialManager::instance->hidePitchUIInstructions(); }
  void hideSpecialShot() { TutorialManager::instance->hideSpecialShot(); }
  void hideTutorialCompletedToast() { TutorialManager::instance->hideTutorialCompletedToast(); }
};
