#pragma once

#include "engine/global.hpp"

/// Both sides walk in. Not built yet.
class TeamWalkinCutScene {
 public:
  static inline engine::Global<TeamWalkinCutScene> instance;

  void createPlayers() {}
};
