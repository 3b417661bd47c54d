#pragma once

#include "engine/single.hpp"

/// Creates all objects that live as long as the game runs, in the order in which they need each other: screen covers,
/// core, players and sides, the next match, and its saved state. It belongs to the first scene and outlives it;
/// `engine::endGame` ends it.
class GameServices : public engine::Single<GameServices> {
 public:
  /// Creates the services, if there are none yet, and returns once players and sides are loaded. For tests, tools and
  /// scenes that are opened directly.
  static void ensure();

 private:
  void wake() override;
};
