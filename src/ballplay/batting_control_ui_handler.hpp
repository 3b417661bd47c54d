#pragma once

#include "ballplay/shot_base.hpp"

/// The batting controls of the five schemes, with the power meter.
class BattingControlUIHandler : public engine::Component {
 public:
  static engine::Ref<BattingControlUIHandler> instance;

  bool IsLoftSelected = false;
  bool IsDefenseSelected = false;
  float fillAmount = 0;
  Kova::Core::BattingSystem::PowerType powerType = Kova::Core::BattingSystem::PowerType::DEF_BLUE0;
  bool sliderUsed = false;
  bool battingUISHown = false;
  Kova::Core::BattingSystem::SHOT_TYPE currentShotType = Kova::Core::BattingSystem::SHOT_TYPE::NONE;

  void ShowBattingUI();
  void Hide();
  void DisableJoystick();

  void OnClickShot(int shotType);
  void OnSelectShotType(int shotType);
  void OnClickFoot(int footType);
  void OnClickLoftButton();
  void OnClickDefenseButton();
  void OnGroundButton();
  void OnClickLeftStrafe();
  void OnClickRightStrafe();

  void setFill(float value);
  void addFill(float delta);
  void onSliderValueChanged(float value);
  void highLight(bool on);

  float swipeAllowedMin() const;
  float swipeAllowedMax() const;
  /// The timing value for a timing error, by difficulty and power.
  float Evaluate(float t) const;

 private:
  void wake() override;
};
