#pragma once

#include <functional>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// Asks a side whether it wants the ruling reviewed, for six seconds.
class DrsPanel : public engine::Single<DrsPanel> {
 public:
  using Action = std::function<void()>;

  static inline engine::Ref<DrsPanel>& drsPanel = instance;
  static DrsPanel& Instance() { return *drsPanel; }

  /// Opens the prompt. If the computer is asked, the user can only look at it.
  void ShowDRSPanel(bool isUser, Action yes, Action no);
  void HideDRSPanel();
  void OnClickYES();
  void OnClickNO();
  void OnClickVideo();

 private:
  void wake() override;
  void physicsStep() override;

  Widget& drsPanelObject = widget<Widget>("drsPanelObject");
  Widget& buttons = widget<Widget>("buttons");
  Button& yesButton = widget<Button>("yesButton");
  Widget& DrsYesBtn = widget<Widget>("DrsYesBtn");
  Button& noButton = widget<Button>("noButton");
  Button& rewardedVideoBtn = widget<Button>("rewardedVideoBtn");
  Widget& drsRedPanel = widget<Widget>("drsRedPanel");
  Widget& TimerRect = widget<Widget>("TimerRect");
  engine::ui::Text& countDownText = widget<engine::ui::Text>("countDownText");
  engine::ui::Text& noOfReviewText = widget<engine::ui::Text>("noOfReviewText");
  engine::ui::Image& flagImage = widget<engine::ui::Image>("flagImage");

  static constexpr float kTime = 6;
  float mTimer = kTime;
  engine::RoutineHandle dial;
};
