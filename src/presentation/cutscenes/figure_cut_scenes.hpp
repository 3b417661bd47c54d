#pragma once

#include "engine/global.hpp"

/// The non-striker's figures between two balls. Not built yet.
class CurrentRunnerStatsCutScene {
 public:
  static inline engine::Global<CurrentRunnerStatsCutScene> instance;

  bool cutSceneEnded = false;
};

/// Those of the partnership. Not built yet.
class CurrentPartnerShipStatsCutscene {
 public:
  static inline engine::Global<CurrentPartnerShipStatsCutscene> instance;

  bool cutSceneEnded = false;
};
