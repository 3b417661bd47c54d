#pragma once

#include <string_view>

#include "engine/per_game.hpp"

/// What this device can do.
struct CustomBuildSettings {
  /// In MB.
  static int memorySize();
  static bool isHighEndDevice() { return memorySize() > 4095; }
  static bool isLowEndDevice();
  /// "OpenGL ES 3.2 ...", told as soon as there is a window.
  static void setGraphicsVersion(std::string_view version);

  /// Matches are played with the detailed cricketers, not the light ones.
  static inline engine::PerGame<bool> isForHighEndDevices = true;
  static bool isForLowEndDevices() { return !isForHighEndDevices; }
  /// A match that another version has saved may not be resumed.
  static constexpr bool isSaveModeCompatible = false;
  /// A developer's game, which has a data folder of its own: `./play --scene devtools` and tests say so.
  static inline engine::PerGame<bool> isDevelopmentBuild = false;
  static inline engine::PerGame<bool> isCheatMode = false;
};
