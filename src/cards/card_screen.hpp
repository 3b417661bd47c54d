#pragma once

#include "engine/component.hpp"

/// Belongs on each of the card mode's screens in the menu. When the player signs out, or another one signs in, it leads
/// back to the main screen, because what the screen shows was the first player's.
class CardScreen : public engine::Component {
  void wake() override;
};
