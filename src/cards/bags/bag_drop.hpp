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
  /// Asks whether the player wants the bag that he has won. `claimed` runs once it is in its slot, `discarded` if he
  /// gives it up, and `leave` if he goes to the menu to make room. If he closes the question, the bag stays with those
  /// about which the menu asks.
  static void ask(engine::Target& asking, CricketBagIds bag, const Action& discarded, const Action& leave,
                  const Action& claimed = {});
};
