#pragma once

#include "engine/routine.hpp"
#include "engine/time.hpp"

/// A wait that ignores the game's time scale. A routine awaits it; others may ask whether it is over.
class WaitForRealSeconds : public engine::Wait {
 public:
  explicit WaitForRealSeconds(float seconds)
      : Wait(engine::realSeconds(seconds)), _endTime(engine::time::real() + seconds) {}

  bool keepWaiting() const { return _endTime > engine::time::real(); }

 private:
  double _endTime;
};

using WaitForRealSecondsNew = WaitForRealSeconds;
