#pragma once

#include <string_view>

#include "engine/per_game.hpp"

/// Facts about this device and this build of the game.
struct CustomBuildSettings {
  /// The device's memory in MB.
  static int memorySize();
  /// The device's memory as a class from 0 (little) to 3.
  static int GetRamCategory();
  static bool isHighEndDevice() { return memorySize() > 4095; }
  static bool isLowEndDevice();
  /// The graphics version, such as "OpenGL ES 3.2 ...". The window sets it as soon as it is open.
  static void setGraphicsVersion(std::string_view version);

  /// True while matches show the detailed cricketers, false for the light ones.
  static inline engine::PerGame<bool> isForHighEndDevices = true;
  static bool isForLowEndDevices() { return !isForHighEndDevices; }
  /// True if a match that was saved by another version of the game may be resumed.
  static constexpr bool isSaveModeCompatible = false;
  /// True in a developer's game, which has a data folder of its own. `./play --scene devtools` and the tests set it.
  static inline engine::PerGame<bool> isDevelopmentBuild = false;
  static inline engine::PerGame<bool> isCheatMode = false;
};
