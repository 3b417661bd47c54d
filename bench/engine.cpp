#include <benchmark/benchmark.h>

#include "engine/component.hpp"
#include "engine/scene.hpp"

using namespace engine;

namespace {

class Idle : public Component {};
class Busy : public Component {
 public:
  int count = 0;

 private:
  void update() override { ++count; }
};

void waitingRoutines(benchmark::State& state) {
  openEmptyScene();
  Idle& owner = (new Object("owner", &currentScene().root()))->add<Idle>();
  for (int i = 0; i < 100'000; ++i) owner.run([]() -> Routine { co_await seconds(1e6f); });
  for (auto _ : state) runFrame();
  openEmptyScene();
}
BENCHMARK(waitingRoutines)->Unit(benchmark::kMicrosecond);

void framesOfObjects(benchmark::State& state) {
  openEmptyScene();
  for (int i = 0; i < 3000; ++i) (new Object("idle", &currentScene().root()))->add<Idle>();
  for (int i = 0; i < 50; ++i) (new Object("busy", &currentScene().root()))->add<Busy>();
  runFrames(2);
  for (auto _ : state) runFrame();
  openEmptyScene();
}
BENCHMARK(framesOfObjects)->Unit(benchmark::kMicrosecond);

void wakingAScene(benchmark::State& state) {
  for (auto _ : state) {
    openEmptyScene();
    currentScene().root().hide();
    for (int i = 0; i < 3000; ++i) (new Object("idle", &currentScene().root()))->add<Idle>();
    currentScene().root().show();
    runFrame();
  }
  openEmptyScene();
}
BENCHMARK(wakingAScene)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
