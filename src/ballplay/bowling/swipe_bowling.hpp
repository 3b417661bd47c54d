#pragma once

#include "ballplay/bowling/bowling_controls.hpp"
#include "engine/ui/controls.hpp"

/// Bowling with the swipe controls: the user drags the bounce marker over the pitch, stops a swinging ball to set the
/// turn, and a filling bar to set the speed. The ball is made at its release.
class SwipeBowling : public BowlingControls {
 public:
  void show(bool userBowls) override;
  void hide() override;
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

  engine::ui::Widget& swipeControls = widget<engine::ui::Widget>("swipeControls");
  engine::ui::Button& stopButton = widget<engine::ui::Button>("stopButton");
  engine::ui::Widget& markLesson = widget<engine::ui::Widget>("markLesson");
  engine::ui::Text& swipeStep = widget<engine::ui::Text>("swipeStep");
  engine::ui::Image& ballImage = widget<engine::ui::Image>("ballImage");
  engine::ui::Text& spinSwingTextBar = widget<engine::ui::Text>("spinSwingTextBar");
  engine::ui::Image& speedometerProgessBar = widget<engine::ui::Image>("speedometerProgessBar");
  engine::ui::Text& fillSpeedTextBar = widget<engine::ui::Text>("fillSpeedTextBar");

  bool spinSwingSelected = false;
  bool speedoMeterSelected = false;
  bool executedOnceAfterSelection = false;
  float ballAngle = 0;
  float rotDir = 1;
};
