#pragma once

#include "engine/component.hpp"

/// The two buttons with which the striker steps across his crease.
class BatsmanMoveControlPannel : public engine::Component {
 public:
  static engine::Ref<BatsmanMoveControlPannel> bmc;

  int moveToInt = 0;  // 1 left, 0 right
  bool isLeftStrafe = false;

  void LeftBtn();
  void RightBtn();
  void showStrafeControls();
  void hideStrafeControls();

 private:
  void wake() override;
  void start() override;
};

/// The striker's mark: that of a right-hander, mirrored for a left-hander.
class ActualBattingAdjustmant : public engine::Component {
 public:
  static engine::Ref<ActualBattingAdjustmant> aba;

  void ApplyUpdate();

 private:
  void wake() override;
};

/// The two edges of a bat.
class BatFace : public engine::Component {
 public:
  static engine::Ref<BatFace> bf;  // the last one made

  engine::Object& topEdge = anchor("topEdge");
  engine::Object& botEdge = anchor("botEdge");

 private:
  void wake() override;
};
