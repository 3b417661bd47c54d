#pragma once

#include <string>
#include <string_view>

/// Owner of the economy's configuration. Nothing is fetched yet: the version in force never changes.
class EconomyConfig {
 public:
  static EconomyConfig* instance;
  static inline std::string version;

  void Refresh(std::string_view /*version*/) {}
};
inline EconomyConfig* EconomyConfig::instance = new EconomyConfig;
