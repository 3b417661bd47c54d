#pragma once

namespace Kova::Core::Common {

/// The control scheme of a match: 1 to 3 are swipe schemes, 4 and 5 joystick schemes.
enum class ControlType : int { NONE, CLASSIC, CLASSIC_HYBRID, CLASSIC_ADVANCE, JOYSTICK_PRO, JOYSTICK_MASTER };

}  // namespace Kova::Core::Common
