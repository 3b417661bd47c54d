#include "presentation/cutscenes/bowler_selection_cut_scene.hpp"

#include "engine/scene.hpp"
#include "fielding/player.hpp"
#include "hud/bowler_selection_card.hpp"
#include "hud/game_hud.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/player_data.hpp"
#include "match/team.hpp"
#include "multiplayer/mp_game_sceen_ui.hpp"
#include "multiplayer/mp_manager.hpp"
#include "presentation/cameras/cam_manager.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"
#include "teams/player_info.hpp"

using namespace Kova::Multiplayer;

ENGINE_COMPONENT(BowlerSelectionCutScene)

engine::Ref<BowlerSelectionCutScene> BowlerSelectionCutScene::instance;

void BowlerSelectionCutScene::wake() {
  instance = this;
  name = nameOf(CutSceneCode::BLSL);
}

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
  bowlerSelected = false;
  BowlerSelectionCard::bosc->animator.touchable = true;
}

void BowlerSelectionCutScene::MpUpdateCutScene() {
  BowlerSelectionCard& card = *BowlerSelectionCard::bosc;
  if (MpManager::CheckAllPlayers(SceneReached) && !card.animator.isShown()) {
    HideSyncingPopup();
    StartCutScene();
    MPPlayerReadyStatus& ready = *MPGameSceenUI::instance->PlayerProfiles;
    ready.Show();
    ready.setTimeLimit(30);
    ready.TimeExpliredAction = [] { BowlerSelectionCard::bosc->nextButton(); };
  }
  if (MpManager::CheckAllPlayers(SceneEnded)) cutSceneEnded = true;
}

void BowlerSelectionCutScene::MpEndCutScene() {
  if (!MpManager::CheckAllPlayers(SceneEnded)) return;
  EndCutScene();
  sendBowler();
  bowlerSelected = true;
  MPGameSceenUI::instance->PlayerProfiles->Hide();
  SceneEnded = SceneReached = {};
  cutSceneEnded = false;
}

void BowlerSelectionCutScene::OnReconnect(int) {
  if (bowlerSelected) sendBowler();
}

void BowlerSelectionCutScene::sendBowler() {
  if (const Player* bowler = Match::mmd->currentInnings->bowlingTeam->currentBowler)
    SendData(bowler->data->info->keyName, MpState::SelectedBowler);
}
