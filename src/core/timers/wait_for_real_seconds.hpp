#pragma once

#include "engine/routine.hpp"
#include "engine/time.hpp"

/// Waits for some seconds of real time, whatever the game's time scale. A routine uses `co_await`; other code asks
/// `keepWaiting`.
class WaitForRealSeconds : public engine::Wait {
 public:
  explicit WaitForRealSeconds(float seconds)
      : Wait(engine::realSeconds(seconds)), _endTime(engine::time::real() + seconds) {}

  bool keepWaiting() const { return _endTime > engine::time::real(); }

 private:
  double _endTime;
};

using WaitForRealSecondsNew = WaitForRealSeconds;
