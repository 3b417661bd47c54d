// The computer bowls to the computer: the frames from each release until the ball is dead, both sides on the field.

#include <benchmark/benchmark.h>

#include "core/core_services.hpp"
#include "core/user_preferences.hpp"
#include "engine/scene.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "shell/screen_manager.hpp"
#include "teams/all_team_data.hpp"
#include "teams/team_services.hpp"

namespace {

bool runTo(InningStates::State state) {
  return engine::runUntil([state] { return Innings::instance && Innings::instance->inningStates() == state; });
}

void openMatch(Kova::Core::Common::ControlType controls) {
  CoreServices::ensure();
  TeamServices::ensure();
  Match::ensure();
  GameMode::Initialise();
  Match& match = *Match::mmd;
  match.yourTeam = AllTeamData::atd->getTeamFromShortName("IND");
  match.opponentTeam = AllTeamData::atd->getTeamFromShortName("AUS");
  match.chooseRules(GameMode::tournament, Mode::FULLGAME, 50, "EASY");
  match.stadiumMatchCondition = MatchTime::MORNING;
  match.isWatched = true;
  UserPreferences::p->SetControlsInUse(controls);
  ScreenManager::sm->LoadGameScene("GameScene", engine::sceneName());
}

void playDeliveries(benchmark::State& state) {
  openMatch(static_cast<Kova::Core::Common::ControlType>(state.range(0)));
  for (auto _ : state) {
    state.PauseTiming();
    if (!runTo(InningStates::ballDelivered)) return state.SkipWithError("nobody bowls");
    state.ResumeTiming();
    if (!runTo(InningStates::Umpire)) return state.SkipWithError("the ball never ends");
  }
}
BENCHMARK(playDeliveries)->ArgName("controls")->Arg(1)->Arg(4)->Iterations(100)->Unit(benchmark::kMillisecond);

}  // namespace
