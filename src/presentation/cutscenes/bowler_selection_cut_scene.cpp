#include "presentation/cutscenes/bowler_selection_cut_scene.hpp"

#include "engine/scene.hpp"
#include "hud/bowler_selection_card.hpp"
#include "hud/game_hud.hpp"
#include "match/innings/innings.hpp"
#include "match/match.hpp"
#include "match/peer.hpp"
#include "presentation/cameras/cam_manager.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"

ENGINE_COMPONENT(BowlerSelectionCutScene)

void BowlerSelectionCutScene::start() {
  symmetricGroups = CutSceneManager::scoreCardsAndSelections;
  cam = engine::currentScene().root().find("selectionCam");
}

void BowlerSelectionCutScene::StartCutScene() {
  cutSceneEnded = false;
  CamManager::cm->activateCutSceneCam(cam);
  GameHUD::instance->hideGameHUD();
  BowlerSelectionCard::bosc->show(*Match::mmd->currentInnings, this);
}

void BowlerSelectionCutScene::EndCutScene() {
  BowlerSelectionCard::bosc->hide();
  CamManager::cm->deactivateCutSceneCam(cam);
  GameHUD::instance->showGameHUD();
  hasShownCutScene = true;
}

void BowlerSelectionCutScene::ExecuteFunctionalPart() {
  markShownAndEnded();
  Match::mmd->currentInnings->giveOverToNextBowler();
}

// In a realtime match both devices open the card together, and end together.

void BowlerSelectionCutScene::MpStartCutScene() {
  awaitPeer();
  BowlerSelectionCard::bosc->animator.touchable = true;
}

void BowlerSelectionCutScene::MpUpdateCutScene() {
  openWithPeer(BowlerSelectionCard::bosc->animator.isShown(), [] { BowlerSelectionCard::bosc->nextButton(); });
}

void BowlerSelectionCutScene::MpEndCutScene() {
  if (bothEnded()) closeWithPeer();
}
