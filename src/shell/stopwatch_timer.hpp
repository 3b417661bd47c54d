#pragma once

#include "engine/time.hpp"

/// Measures real time, also while the game is in the background.
class StopwatchTimer {
 public:
  static StopwatchTimer* instance;

  void StartTimer() {
    if (!running) startedAt = engine::time::utcTicks();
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
  /// Whole seconds.
  int elapsedTime() const { return static_cast<int>(ticks() / engine::time::kTicksPerSecond); }

 private:
  std::int64_t ticks() const { return elapsed + (running ? engine::time::utcTicks() - startedAt : 0); }

  std::int64_t elapsed = 0;
  std::int64_t startedAt = 0;
  bool running = false;
};
inline StopwatchTimer* StopwatchTimer::instance = new StopwatchTimer;
