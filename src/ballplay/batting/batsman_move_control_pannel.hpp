#pragma once

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The two buttons with which the striker steps across his crease.
class BatsmanMoveControlPannel : public engine::Single<BatsmanMoveControlPannel> {
 public:
  static inline engine::Ref<BatsmanMoveControlPannel>& bmc = instance;

  engine::ui::Button& strafeLeft = widget<engine::ui::Button>("strafeLeft");
  engine::ui::Button& strafeRight = widget<engine::ui::Button>("strafeRight");
  int moveToInt = 0;  // 1 left, 0 right
  bool isLeftStrafe = false;

  void LeftBtn();
  void RightBtn();
  void showStrafeControls();
  void hideStrafeControls();
  /// Ends a side step: where the striker has come to is his new mark.
  void endStrafe();

 private:
  void start() override { hideStrafeControls(); }

  void strafe(bool toLeft);
  engine::Routine strafing();
  static void takeMark();
};

/// Keeps an object on the striker's mark, which is that of a right-hander, mirrored for a left-hander.
class ActualBattingAdjustmant : public engine::Single<ActualBattingAdjustmant> {
 public:
  static inline engine::Ref<ActualBattingAdjustmant>& aba = instance;

  void ApplyUpdate();
};
