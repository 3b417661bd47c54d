#pragma once

#include "engine/component.hpp"

/// On the mode's screens in the menu, which are all of one player: when he signs out, or another takes his place, the
/// main screen shows.
class CardScreen : public engine::Component {
  void wake() override;
};
