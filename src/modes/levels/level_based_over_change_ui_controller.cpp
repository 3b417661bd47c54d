#include "modes/levels/level_based_over_change_ui_controller.hpp"

#include "core/game_utility.hpp"
#include "match/innings/innings.hpp"
#include "match/match.hpp"
#include "match/match_events.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"
#include "presentation/sound/sfx_manager.hpp"

ENGINE_COMPONENT(LevelBasedOverChangeUIController, ACTIONS(PlayButton))

void LevelBasedOverChangeUIController::wake() {
  parent.hide();
  MatchEvents::instance->overCompleted.join(*this, [this](const Over&) {
    const Match& match = *Match::mmd;
    if (match.GetCurrentGameMode() == GameModes::KovaJourney && !match.isWatched) run(showBeforeNextOver());
  });
}

/// Waits for the next over, then opens the panel. If the match has ended, no next over comes.
engine::Routine LevelBasedOverChangeUIController::showBeforeNextOver() {
  co_await engine::until([] {
    const auto state = Match::mmd->currentInnings->inningStates();
    return (state == InningStates::beginState || state == InningStates::bowlerWaiting) &&
           !CutSceneManager::csm->scenesAvailableToShow;
  });
  SetDataForOverChange();
  parent.show();
  pause = engine::time::Hold("over change");
}

void LevelBasedOverChangeUIController::PlayButton() {
  GameUtility::playButtonSound();
  SFXManager::instance->PlayBGMusic();
  pause.release();
  parent.hide();
}
