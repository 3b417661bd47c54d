#pragma once

#include "presentation/cut_scene_manager.hpp"

class Innings;

/// The break between two innings. It is over as soon as it begins.
class InningSummary {
 public:
  static InningSummary* instance;

  bool showVideoAdOnInningEnd = true;

  void showInningSummary(const Innings& /*innings*/, int /*screenToShow*/) {
    CutSceneManager::csm->addCutScene(CutSceneCode::TMIN);
  }
};
inline InningSummary* InningSummary::instance = new InningSummary;
