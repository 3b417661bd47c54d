#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// The stick of batsman and bowler, on a `joystick` widget: gives it its pictures, and settles the aim when it is let
/// go.
class BattingJoystick : public engine::Component {
 public:
  using Kind = engine::ui::Joystick::Kind;

  engine::ui::Sprite normalHandle{"controls/handle"};
  engine::ui::Sprite pressedHandle{"controls/handleHeld"};

  /// Where the stick points: x right, y up, at most 1 long.
  engine::vec2 Direction() const { return stick.direction(); }
  void ResetHandle() { stick.rest(); }
  void SetMode(Kind joystickType) { stick.kind = joystickType; }
  /// How far a dynamic stick is pulled before it follows the finger, in radii.
  float MoveThreshold() const { return stick.moveThreshold; }
  void setMoveThreshold(float value) { stick.moveThreshold = std::abs(value); }

 private:
  void start() override;
  void lateUpdate() override;

  engine::ui::Joystick& stick = dynamic_cast<engine::ui::Joystick&>(object);
  Widget& background = widget<Widget>("background");
  Image& handleImg = widget<Image>("handleImg");
  engine::vec2 fixedPosition{0};  // of `background`, while the stick is of the fixed kind
};
