#pragma once

#include "engine/time.hpp"

/// A match stands still for as long as one of these lives: time, sound, recording, and what slides over the screen.
class Standstill {
 public:
  Standstill();
  ~Standstill();
  Standstill(const Standstill&) = delete;

  /// Nobody plays on meanwhile, whatever his fingers do.
  static bool isOn();

 private:
  engine::time::Hold time{"pause"};
};
