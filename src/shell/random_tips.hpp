#pragma once

#include <string>

/// Tips for screens on which one waits.
struct RandomTips {
  /// With its number as a heading; none of the three before.
  static std::string Next();
};
