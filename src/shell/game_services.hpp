#pragma once

#include "engine/single.hpp"

/// Brings up all that lives for the whole run, in the order in which it needs each other and listens to each other:
/// what covers the screen, the core, players and sides, the match that is being made, and its save. Stands in the first
/// scene, and outlives it; `engine::endGame` ends it with all else.
class GameServices : public engine::Single<GameServices> {
 public:
  /// The same with players and sides loaded on return: for scenes that are opened alone, tests and tools.
  static void ensure();

 private:
  void wake() override;
};
