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

void BowlerSelectionCutScene::wake() { name = nameOf(CutSceneCode::BLSL); }

void BowlerSelectionCutScene::start() {
  symmetricGroups = CutSceneManager::scoreCardsAndSelections;
  canFinishCutScene = cutSceneEnded = false;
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
  ShowSyncingPopup();
  SendCutsceneMessageData(CutSceneStatus::reached);
  BowlerSelectionCard::bosc->animator.touchable = true;
}

void BowlerSelectionCutScene::MpUpdateCutScene() {
  BowlerSelectionCard& card = *BowlerSelectionCard::bosc;
  if (bothReached() && !card.animator.isShown()) {
    HideSyncingPopup();
    StartCutScene();
    peer().limitTime(30, [] { BowlerSelectionCard::bosc->nextButton(); });
  }
  if (bothEnded()) cutSceneEnded = true;
}

void BowlerSelectionCutScene::MpEndCutScene() {
  if (!bothEnded()) return;
  EndCutScene();
  peer().endTimeLimit();
  SceneEnded = SceneReached = {};
  cutSceneEnded = false;
}
