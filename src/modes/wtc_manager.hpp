#pragma once

#include <string>
#include <string_view>

#include "engine/global.hpp"

/// Owner of the test championship. None is being played, and its cloud save is never ahead.
class WTCManager {
 public:
  static inline engine::Global<WTCManager> instance;
  /// Where the championship is kept among the preferences.
  static inline std::string key = "wtcData";

  struct Tour {
    bool hasNonSavedData = false;
  };

  bool isUserPlayingWTCMode = false;
  Tour wtcTour;

  /// True where this device is ahead of the saved text.
  bool CheckProgressToReadOrWrite(std::string_view /*savedText*/) const { return false; }
  bool hasTour() const { return false; }
  void loadSavedTourData() {}
};
