#include <benchmark/benchmark.h>

#include "core/config/config.hpp"
#include "core/config/qx_app_config.hpp"
#include "core/player/user_preferences.hpp"
#include "engine/json.hpp"

namespace {

/// The largest record that the game reads at a start.
void WriteConfiguration(benchmark::State& state) {
  QxAppConfig::reset();
  std::size_t bytes = 0;
  for (auto _ : state) bytes = ConfigPart::writeAll().size();
  state.SetBytesProcessed(static_cast<std::int64_t>(bytes) * state.iterations());
}
BENCHMARK(WriteConfiguration)->Unit(benchmark::kMicrosecond);

void ReadConfiguration(benchmark::State& state) {
  QxAppConfig::reset();
  const std::string text = ConfigPart::writeAll();
  for (auto _ : state) ConfigPart::mergeIntoAll(*engine::json::parse(text));
  state.SetBytesProcessed(static_cast<std::int64_t>(text.size()) * state.iterations());
}
BENCHMARK(ReadConfiguration)->Unit(benchmark::kMicrosecond);

/// Rules ask for settings in every frame.
void ReadSetting(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(UserPreferences::p->GetControlsInUse());
}
BENCHMARK(ReadSetting);

}  // namespace
