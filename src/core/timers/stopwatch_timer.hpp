#pragma once

#include "engine/dates.hpp"
#include "engine/global.hpp"
#include "engine/time.hpp"

/// Measures real time, also while the game is in the background and whatever happens to the device's clock.
class StopwatchTimer {
 public:
  static inline engine::Global<StopwatchTimer> instance;

  void StartTimer() {
    if (!running) startedAt = engine::time::steadyTicks();
    running = true;
  }
  void EndTimer() {
    elapsed = ticks();
    running = false;
  }
  void ResetTimer() {
    elapsed = 0;
    running = false;
  }
  /// The measured time in whole seconds.
  int elapsedTime() const { return static_cast<int>(ticks() / engine::dates::kTicksPerSecond); }

 private:
  std::int64_t ticks() const { return elapsed + (running ? engine::time::steadyTicks() - startedAt : 0); }

  std::int64_t elapsed = 0;
  std::int64_t startedAt = 0;
  bool running = false;
};
