#include <benchmark/benchmark.h>

#include "../tests/new_match.hpp"
#include "core/user_preferences.hpp"
#include "engine/graphics/quality.hpp"
#include "engine/scene.hpp"
#include "engine/window.hpp"
#include "match/innings.hpp"
#include "match/team.hpp"
#include "presentation/cameras/cam_manager.hpp"

namespace {

void openMatch(const MatchTime& time = MatchTime::AFTERNOON) {
  Match& match = newMatch(GameMode::tournament, Mode::FULLGAME, 50);
  match.stadiumMatchCondition = time;
  match.TimeOfMatch = MatchTime::getMatchtimeIndex(time);
  match.isWatched = true;
  engine::openScene("GameScene");
  engine::runFrames(2);
}

void untilFirstBall() {
  engine::runUntil([] { return Innings::instance && Innings::instance->inningStates() == InningStates::bowlerRuning; });
}

/// From the choice of a match to its first frame; a second is the limit.
void openingAMatch(benchmark::State& state) {
  for (auto _ : state) openMatch();
  engine::openEmptyScene();
}
BENCHMARK(openingAMatch)->Unit(benchmark::kMillisecond);

/// A match without a window, from one ball to the next: 80 microseconds are 200 times real time.
void frameOfAMatch(benchmark::State& state) {
  openMatch();
  untilFirstBall();
  for (auto _ : state) engine::runFrame();
  engine::openEmptyScene();
}
BENCHMARK(frameOfAMatch)->Unit(benchmark::kMicrosecond);

/// By quality, of play and of the whole ground: 0 is for machines without a graphics card, which should make 15
/// pictures a second.
void pictureOfAMatch(benchmark::State& state) {
  engine::Window window;
  engine::Window::Options options;
  options.offscreen = true;
  if (!window.open(options)) return state.SkipWithError("no window");
  openMatch();
  untilFirstBall();
  engine::setQualityLevel(static_cast<int>(state.range(0)));  // the player's own came with the services
  if (state.range(1)) BeginningCamera::instance->Show();
  const auto draw = [&] {
    window.draw();
    window.show();
  };
  draw();  // copies everything to the card
  for (auto _ : state) draw();
  engine::openEmptyScene();
}
BENCHMARK(pictureOfAMatch)
    ->Args({0, 0})
    ->Args({0, 1})
    ->Args({4, 0})
    ->Args({4, 1})
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

}  // namespace
