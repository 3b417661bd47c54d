#pragma once

#include <functional>

#include "core/analytics_event_system.hpp"

/// A bag of player cards that a won match may drop.
struct BagDrop {
  /// Draws it; `none` for guests, and while the card mode is unknown to the player.
  static CricketBagIds roll();
  /// Asks whether the player wants it. `discarded` runs where he does not, or has no room for it; `leave` where he goes
  /// to the menu to make room.
  static void offer(CricketBagIds bag, const std::function<void()>& discarded, const std::function<void()>& leave);
  /// "probag", "championbag", "starbag".
  static const char* nameOf(CricketBagIds bag);
};
