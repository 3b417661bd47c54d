#include "presentation/cutscenes/bat_selection_cutscene.hpp"

#include "core/game_utility.hpp"
#include "core/my_debug.hpp"
#include "economy/ad_system.hpp"
#include "engine/json.hpp"
#include "engine/scene.hpp"
#include "fielding/player.hpp"
#include "hud/game_hud.hpp"
#include "hud/player_assign.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/player_data.hpp"
#include "match/team.hpp"
#include "multiplayer/match_records.hpp"
#include "multiplayer/mp_game_sceen_ui.hpp"
#include "multiplayer/mp_manager.hpp"
#include "presentation/cameras/cam_manager.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"
#include "presentation/ground/load_game_scenes.hpp"
#include "shell/screen_manager.hpp"
#include "shell/tutorial_manager.hpp"
#include "teams/player_info.hpp"

using namespace Kova::Multiplayer;

ENGINE_COMPONENT(BatSelectionCutscene)

engine::Ref<BatSelectionCutscene> BatSelectionCutscene::instance;

namespace {

/// Seconds for a realtime choice.
constexpr float kTimeLimit = 30;

Team& battingSide() { return *Match::mmd->currentInnings->battingTeam; }

}  // namespace

void BatSelectionCutscene::wake() {
  instance = this;
  name = nameOf(CutSceneCode::BTSL);
  animatorBattingSquard.hide();
}

void BatSelectionCutscene::start() {
  symmetricGroups = CutSceneManager::scoreCardsAndSelections;
  canFinishCutScene = cutSceneEnded = false;
  cam = engine::currentScene().root().find("selectionCam");
}

void BatSelectionCutscene::StartCutScene() {
  const Match& match = *Match::mmd;
  match.currentInnings->releaseOutBatsmen();
  if (!match.currentInnings->isAIBatting) {
    cutSceneEnded = false;
    CamManager::cm->activateCutSceneCam(cam);
    GameHUD::instance->hideGameHUD();
    animatorBattingSquard.show();
    LoadGameScenes::instance->loadBattingSquadSelection();
  } else if (!match.isMP()) {
    markShownAndEnded();
    match.currentInnings->sendInNextBatsman();
  }
  afterFewFrames = 0;
  GarbageCollection::instance->collectGC(3);
}

void BatSelectionCutscene::UpdateCutScene() {
  const Match& match = *Match::mmd;
  if (afterFewFrames < 10 && ++afterFewFrames == 2 && match.gameMode != GameMode::multiplayer1vs1) showBatsmanOutAd();
  if (!match.currentInnings->isAIBatting) LoadGameScenes::instance->Update2();
}

void BatSelectionCutscene::EndCutScene() {
  if (Player* striker = battingSide().currentBatsman) striker->canUnparentBat = false;
  animatorBattingSquard.hide();
  if (!Match::mmd->currentInnings->isAIBatting) {
    CamManager::cm->deactivateCutSceneCam(cam);
    GameHUD::instance->showGameHUD();
  }
  hasShownCutScene = true;
}

void BatSelectionCutscene::ExecuteFunctionalPart() {
  MyDebug::_log("EXECUTE BATSMAN SELECTION FUNCTIONAL PART ");
  markShownAndEnded();
  Match::mmd->currentInnings->sendInNextBatsman();
}

void BatSelectionCutscene::showBatsmanOutAd() {
  AdSystem::instance->atAdSpot(AdSpotName::BatsmanSelection, true);
  const Match& match = *Match::mmd;
  if (TutorialManager::IsFTUEActive() || !GameUtility::IsInternetAvailable() || match.isMultiplayerMatch ||
      match.currentInnings->isAIBatting)
    return;
  MyDebug::_log("AD CALEED FROM BATSELECTION CUT SCENE ---> ");
  if (!match.currentInnings->inningsJustStarted) AdSystem::instance->atAdSpot(AdSpotName::BatsmanOut, true);
}

void BatSelectionCutscene::setPanelGoing() {
  if (Match::mmd->isMP()) {
    SendCutsceneMessageData(CutSceneStatus::ended);
    animatorBattingSquard.touchable = false;
  } else {
    animatorBattingSquard.hide();
  }
}

void BatSelectionCutscene::skipScene() {
  for (int place = 0; place < 2; ++place) Match::mmd->currentInnings->sendInNextBatsman();
  LoadGameScenes::instance->battingSquadGone();
}

// In a realtime match both devices open the panel together, and end together.

void BatSelectionCutscene::MpStartCutScene() {
  ShowSyncingPopup();
  SendCutsceneMessageData(CutSceneStatus::reached);
  selectionDone = false;
}

void BatSelectionCutscene::MpUpdateCutScene() {
  if (MpManager::CheckAllPlayers(SceneReached) && !started) {
    started = true;
    animatorBattingSquard.touchable = true;
    HideSyncingPopup();
    StartCutScene();
    MPPlayerReadyStatus& ready = *MPGameSceenUI::instance->PlayerProfiles;
    ready.Show();
    ready.setTimeLimit(kTimeLimit);
    ready.TimeExpliredAction = [this] { skipScene(); };
  }
  if (MpManager::CheckAllPlayers(SceneEnded)) cutSceneEnded = true;
}

void BatSelectionCutscene::MpEndCutScene() {
  EndCutScene();
  sendSelection();
  selectionDone = true;
  // Closed without another "ended", which the peer would take for that of the next choice.
  PlayerSelectionBtn::batsManSelected = bool(battingSide().currentBatsman);
  PlayerSelectionBtn::RunnerSelected = bool(battingSide().runner);
  MPGameSceenUI::instance->PlayerProfiles->Hide();
  SceneEnded = SceneReached = {};
  cutSceneEnded = started = false;
}

void BatSelectionCutscene::OnReconnect(int) {
  if (selectionDone) sendSelection();
}

void BatSelectionCutscene::sendSelection() {
  const Team& side = battingSide();
  const auto key = [](const Player* player) { return player ? player->data->info->keyName : std::string(); };
  const BatsmanSelected chosen{key(side.currentBatsman), key(side.runner)};
  SendData(engine::json::write(chosen), MpState::SelectedBatsman);
}
