// Whole deliveries with both sides on the ground, from the run-up to the umpire, and what came of them. With
// `--benchmark_filter=Hits` ten thousand; one that takes more than 20 s of game time stops the run with its name.

#include <benchmark/benchmark.h>

#include "../tests/fielding/hits.hpp"

static void Hits(benchmark::State& state) {
  HitWorld world;
  engine::Random random(7);
  std::map<std::string, int> came;
  float longest = 0;
  for (auto _ : state) {
    const Hit hit = randomHit(random);
    const auto outcome = world.play(hit);
    if (outcome.time < 0) {
      const std::string where(InningStates::getStateFromHash(outcome.stuckIn));
      state.SkipWithError((hit.stroke + " at " + std::to_string(hit.direction) + " hangs in " + where).c_str());
      break;
    }
    longest = std::max(longest, outcome.time);
    ++came[outcome.name()];
  }
  state.counters["longest"] = longest;
  for (const auto& [name, count] : came)
    state.counters[name] = benchmark::Counter(100.0 * count, benchmark::Counter::kAvgIterations);
}
BENCHMARK(Hits)->Iterations(10'000)->Unit(benchmark::kMillisecond);
