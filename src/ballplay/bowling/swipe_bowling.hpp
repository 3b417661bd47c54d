#pragma once

#include "ballplay/bowling/bowling_controls.hpp"
#include "engine/ui/controls.hpp"

/// Bowling with the swipe controls: the user drags the bounce marker over the pitch, stops a swinging ball to set the
/// turn, and a filling bar to set the speed. The ball is made at its release.
class SwipeBowling : public BowlingControls {
 public:
  void show(bool userBowls) override;
  void hide() override { swipeControls.hide(); }
  void choose() override;
  void fill(BallDeliveryOutcome& ball) override;
  void showComputersBall(const BallDeliveryOutcome& ball) override;
  void setBall(const std::string& look) override { ballImage.sprite = look; }

  void open();
  /// True while the controls are fully shown.
  bool isShown() const { return swipeControls.isActive() && swipeControls.opacity == 1; }
  void resetSpeed();

  /// Called by the button: stops the turn, then the speed.
  void spinSwingSelectionBtn();

  // Conversions. `fill` is how full the speed bar is, from 0 to 1; `N101` stands for a turn from -1 to 1.
  static float convertFillToSpeed(float fill);
  static float convertSpeedToFill(float speed);
  static float convertN101ToAngle(float value);
  static float convertAngleToN101(float angle);

 private:
  void updateDrag();
  void updateSpinSwingSelect();
  void updateSpeedometer();
  void showSpeed(float kmh);
  void setSpinSwingTextInUI(float value);
  void turnBallImage(float angle);

  Widget& swipeControls = widget<Widget>("swipeControls");
  Button& stopButton = widget<Button>("stopButton");
  Widget& markLesson = widget<Widget>("markLesson");
  Text& swipeStep = widget<Text>("swipeStep");
  Image& ballImage = widget<Image>("ballImage");
  Text& spinSwingTextBar = widget<Text>("spinSwingTextBar");
  Image& speedometerProgessBar = widget<Image>("speedometerProgessBar");
  Text& fillSpeedTextBar = widget<Text>("fillSpeedTextBar");

  bool spinSwingSelected = false;
  bool speedoMeterSelected = false;
  bool executedOnceAfterSelection = false;
  float ballAngle = 0;
  float rotDir = 1;
};
