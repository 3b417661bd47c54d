#include <benchmark/benchmark.h>

#include "engine/animation/animator.hpp"
#include "engine/animation/clip.hpp"
#include "engine/animation/controller.hpp"
#include "engine/scene.hpp"

using namespace engine;

/// 22 animators whose speed changes each frame, as it does while they run; the budget is 15 microseconds.
static void Animators(benchmark::State& state) {
  openEmptyScene();
  std::vector<Animator*> animators;
  for (int i = 0; i < 22; ++i)
    animators.push_back(&(new Object("player", &currentScene().root()))->add<Animator>("cricketer"));
  runFrame();
  float speed = 0;
  for (auto _ : state) {
    speed = speed > 7 ? 0 : speed + 0.01f;
    for (Animator* a : animators) {
      a->setFloat("speed", speed);
      a->setFloat("runSpeedMultiplier", 1 + speed / 20);
    }
    updateAnimators();
    if (state.range(0))
      for (Animator* a : animators) benchmark::DoNotOptimize(a->pose());
  }
}
BENCHMARK(Animators)->ArgName("joints")->Arg(0)->Arg(1);
