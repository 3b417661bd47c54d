#pragma once

#include <functional>

#include "core/bag_kinds.hpp"
#include "engine/ref.hpp"

/// A bag of player cards that a won match may drop.
struct BagDrop {
  using Action = std::function<void()>;

  /// Draws it; `none` for guests, and while the card mode is unknown to the player.
  static CricketBagIds roll();
  /// It is the player's from now on.
  static void win(CricketBagIds bag);
  /// The same after a match: `ask` says so once the result has been seen.
  static void offer(engine::Target& asking, CricketBagIds bag, const Action& discarded, const Action& leave);
  /// Whether he wants what he has won. `discarded` runs where he does not, or has no room for it; `leave` where he goes
  /// to the menu to make room.
  static void ask(engine::Target& asking, CricketBagIds bag, const Action& discarded, const Action& leave);
};
