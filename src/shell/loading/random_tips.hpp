#pragma once

#include <string>

/// Tips for loading screens.
struct RandomTips {
  /// A random tip under its number. It differs from the last three.
  static std::string Next();
};
