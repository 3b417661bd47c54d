#include <benchmark/benchmark.h>

#include "engine/component.hpp"
#include "engine/scene.hpp"

using namespace engine;

namespace {

class Idle : public Component {};
ENGINE_COMPONENT(Idle)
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

/// 3,000 objects and widgets with a component each, from their text to their first frame; 20 milliseconds are the
/// limit.
void wakingAScene(benchmark::State& state) {
  for (auto _ : state) {
    buildFrom(R"(<object>
        <repeat count="1500"><object name="thing{i}" at="1 2 3" component="Idle"/></repeat>
        <screen><scroll width="400" height="400">
          <repeat count="500"><panel style="row"><text text="{i}"/><button component="Idle"/></panel></repeat>
        </scroll></screen>
      </object>)",
              openEmptyScene().root());
    runFrame();
  }
  openEmptyScene();
}
BENCHMARK(wakingAScene)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
