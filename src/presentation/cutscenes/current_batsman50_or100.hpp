#pragma once

#include <string>

/// Celebrates a batsman's fifty or hundred. Not built yet.
class CurrentBatsman50Or100 {
 public:
  static CurrentBatsman50Or100* instance;

  /// Of the batsman to celebrate.
  std::string playerRole;
};
inline CurrentBatsman50Or100* CurrentBatsman50Or100::instance = new CurrentBatsman50Or100;
