#pragma once

#include <functional>

#include "core/bag_kinds.hpp"
#include "engine/ref.hpp"

/// A bag of player cards that a won match may drop.
struct BagDrop {
  using Action = std::function<void()>;

  /// Decides at random whether a won match drops a bag, and which one. Always `none` for guests, and while the player's
  /// card collection is not loaded.
  static CricketBagIds roll();
  /// Gives the bag to the player.
  static void win(CricketBagIds bag);
  /// Gives the bag to the player, and calls `ask` once he has seen the match's result.
  static void offer(engine::Target& asking, CricketBagIds bag, const Action& discarded, const Action& leave);
  /// Asks whether the player wants the bag that he has won. `discarded` runs if he does not, or has no room for it;
  /// `leave` runs if he goes to the menu to make room.
  static void ask(engine::Target& asking, CricketBagIds bag, const Action& discarded, const Action& leave);
};
