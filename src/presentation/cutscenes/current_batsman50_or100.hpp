#pragma once

#include <string>

#include "engine/global.hpp"

/// Celebrates a batsman's fifty or hundred. Not built yet.
class CurrentBatsman50Or100 {
 public:
  static inline engine::Global<CurrentBatsman50Or100> instance;

  /// Of the batsman to celebrate.
  std::string playerRole;
};
