#pragma once

#include "engine/time.hpp"

/// Stops the match for as long as this object lives: time, sound, recording, and what slides over the screen.
class Standstill {
 public:
  Standstill();
  ~Standstill();
  Standstill(const Standstill&) = delete;

  /// True while the match is stopped. Strokes on the screen must not reach the match then.
  static bool isOn();

 private:
  engine::time::Hold time{"pause"};
};
