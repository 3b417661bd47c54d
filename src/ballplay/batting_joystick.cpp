#include "ballplay/batting_joystick.hpp"

#include "ballplay/batting/batting_control_ui_handler.hpp"
#include "ballplay/bowling/bowling_control_ui_handler.hpp"
#include "ballplay/bowling/stick_bowling.hpp"
#include "hud/standstill.hpp"

void BattingJoystick::start() {
  fixedPosition = background.offset;
  stick.released.join(*this, [] {
    if (Standstill::isOn()) return;  // the player has let go for the pause, not for good
    if (BattingControlUIHandler::instance) BattingControlUIHandler::instance->DisableJoystick();
    if (BowlingControlUIHandler::instance) BowlingControlUIHandler::instance->stick.DisableJoystick();
  });
}

void BattingJoystick::lateUpdate() {
  constexpr float kTravel = 0.75f;  // of the radius
  const bool isFixed = stick.kind == Kind::fixed;
  background.setShown(isFixed || stick.isHeld());
  background.offset = isFixed ? fixedPosition : stick.centre() - stick.rect().centre();
  handleImg.offset = engine::vec2(stick.horizontal(), -stick.vertical()) * stick.radius * kTravel;
  handleImg.sprite = stick.isHeld() ? pressedHandle : normalHandle;
}

ENGINE_COMPONENT(BattingJoystick)
