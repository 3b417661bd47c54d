#pragma once

#include <string>
#include <string_view>

#include "engine/global.hpp"

/// Owner of the economy's configuration. Nothing is fetched yet: the version in force never changes.
class EconomyConfig {
 public:
  static inline engine::Global<EconomyConfig> instance;
  static inline std::string version;

  void Refresh(std::string_view /*version*/) {}
};
