#include <benchmark/benchmark.h>

#include "engine/audio/audio.hpp"
#include "engine/scene.hpp"

using namespace engine;

namespace {

/// A thousand sounds are posted, and one frame goes by.
void thousandEvents(benchmark::State& state) {
  openEmptyScene();
  audio::loadBank("effects");
  Object& on = *new Object("on", &currentScene().root());
  for (auto _ : state) {
    for (int i = 0; i < 1000; ++i) audio::post("Play_StepL", on);
    audio::advance();
    state.PauseTiming();
    audio::stopAll();
    state.ResumeTiming();
  }
  audio::unloadBank("effects");
  openEmptyScene();
}
BENCHMARK(thousandEvents)->Unit(benchmark::kMicrosecond);

}  // namespace
