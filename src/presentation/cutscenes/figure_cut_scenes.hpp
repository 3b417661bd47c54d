#pragma once

/// The non-striker's figures between two balls. Not built yet.
class CurrentRunnerStatsCutScene {
 public:
  static CurrentRunnerStatsCutScene* instance;

  bool cutSceneEnded = false;
};
inline CurrentRunnerStatsCutScene* CurrentRunnerStatsCutScene::instance = new CurrentRunnerStatsCutScene;

/// Those of the partnership. Not built yet.
class CurrentPartnerShipStatsCutscene {
 public:
  static CurrentPartnerShipStatsCutscene* instance;

  bool cutSceneEnded = false;
};
inline CurrentPartnerShipStatsCutscene* CurrentPartnerShipStatsCutscene::instance = new CurrentPartnerShipStatsCutscene;
