#include "presentation/load_game_scenes.hpp"

#include <fmt/format.h>

#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "hud/player_assign.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/team.hpp"
#include "presentation/bat_selection_cutscene.hpp"
#include "presentation/cut_scene_manager.hpp"
#include "presentation/match_look.hpp"
#include "presentation/sfx_manager.hpp"
#include "presentation/stadium.hpp"

ENGINE_COMPONENT(LoadGameScenes, action(&LoadGameScenes::battingSquadGone), order(100))

engine::Ref<LoadGameScenes> LoadGameScenes::instance;

/// After everything else has started: the cutscenes must know their codes.
void LoadGameScenes::start() {
  CutSceneManager::csm->SetupCutScenes();
  makeGround();
}

/// A scene without a ground, as tests have it, stays without.
void LoadGameScenes::makeGround() {
  parentStd = engine::currentScene().root().find("stadiumPlace");
  if (!parentStd) return;
  selectedStadium = MatchLook::makeStadium(*parentStd);
  const Match& match = *Match::mmd;
  MatchLook::dress(*selectedStadium, match.stadiumMatchCondition, match.stadiumPitchCondition);
  Stadium::instance->conditions = {match.stadiumPitchCondition, match.stadiumMatchCondition,
                                   match.SelectedStadiumInMatch};
}

void LoadGameScenes::loadBattingSquadSelection() {
  const Match& match = *Match::mmd;
  yourTeamName.text = engine::text::upper(match.yourTeam->displayName);
  yourTeamFlag.sprite = match.yourTeam->flag;
  BatSelectionCutscene::instance->availableWickets.text =
      fmt::format("({} WKT MATCH)", match.powers.displayAvailableWickets());
  countryImageBg.colour = match.isMP() ? mpYourTeamBgColor : mpOppoTeamBgColor;
  PlayerAssign::instance->assignPlayerInfo();
}

void LoadGameScenes::battingSquadGone() {
  SFXManager::instance->PlayButtonSFX();
  const Match& match = *Match::mmd;
  const Team& side = *match.currentInnings->battingTeam;
  PlayerSelectionBtn::batsManSelected = bool(side.currentBatsman);
  PlayerSelectionBtn::RunnerSelected = bool(side.runner);
  SFXManager::instance->PlayBGMusic();
  if (!side.currentBatsman || !side.runner) return;
  BatSelectionCutscene& cutscene = *BatSelectionCutscene::instance;
  if (!match.isMP()) cutscene.cutSceneEnded = true;
  cutscene.setPanelGoing();
}

void LoadGameScenes::loadbattingTeamSheet() { PlayerAssign::instance->assignPlayerInfo(); }
void LoadGameScenes::loadbowlingTeamSheet() { PlayerAssign::instance->assignPlayerInfo(); }
