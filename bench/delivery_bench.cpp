// The computer bowls to the computer: the frames from each release until the ball is dead, both sides on the field.

#include <benchmark/benchmark.h>

#include "../tests/new_match.hpp"
#include "core/user_preferences.hpp"
#include "engine/scene.hpp"
#include "match/innings.hpp"
#include "shell/screen_manager.hpp"

namespace {

bool runTo(InningStates::State state) {
  return engine::runUntil([state] { return Innings::instance && Innings::instance->inningStates() == state; });
}

void openMatch(Kova::Core::Common::ControlType controls) {
  Match& match = newMatch(GameMode::tournament, Mode::FULLGAME, 50);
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
