#pragma once

#include "engine/global.hpp"

/// The non-striker's figures between two balls. No match asks for them.
class CurrentRunnerStatsCutScene {
 public:
  static inline engine::Global<CurrentRunnerStatsCutScene> instance;

  bool cutSceneEnded = false;
};

/// Those of the partnership; neither are these asked for.
class CurrentPartnerShipStatsCutscene {
 public:
  static inline engine::Global<CurrentPartnerShipStatsCutscene> instance;

  bool cutSceneEnded = false;
};
