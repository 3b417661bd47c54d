#include "core/game_utility.hpp"
#include "engine/time.hpp"
#include "match/innings/innings.hpp"
#include "match/match.hpp"
#include "match/match_events.hpp"
#include "modes/levels/level_standing.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"
#include "presentation/sound/sfx_manager.hpp"

/// The panel between two overs of a level: how the objectives stand. The match is paused until the player presses play.
class LevelBasedOverChangeUIController : public LevelStanding {
 public:
  void SetDataForOverChange() { showMatch(); }

  void PlayButton() {
    GameUtility::playButtonSound();
    SFXManager::instance->PlayBGMusic();
    pause.release();
    parent.hide();
  }

 private:
  void wake() override {
    parent.hide();
    MatchEvents::instance->overCompleted.join(*this, [this](const Over&) {
      const Match& match = *Match::mmd;
      if (match.GetCurrentGameMode() == GameModes::KovaJourney && !match.isWatched) run(showBeforeNextOver());
    });
  }

  /// Waits for the next over, then opens the panel. If the match has ended, no next over comes.
  engine::Routine showBeforeNextOver() {
    co_await engine::until([] {
      const auto state = Match::mmd->currentInnings->inningStates();
      return (state == InningStates::beginState || state == InningStates::bowlerWaiting) &&
             !CutSceneManager::csm->scenesAvailableToShow;
    });
    SetDataForOverChange();
    parent.show();
    pause = engine::time::Hold("over change");
  }

  Widget& parent = widget<Widget>("overChangePanel");
  engine::time::Hold pause;
};

ENGINE_COMPONENT(LevelBasedOverChangeUIController, ACTIONS(PlayButton))
