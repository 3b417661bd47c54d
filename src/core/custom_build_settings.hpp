#pragma once

#include <string_view>

/// What this device can do.
struct CustomBuildSettings {
  /// In MB.
  static int memorySize();
  static bool isHighEndDevice() { return memorySize() > 4095; }
  static bool isLowEndDevice();
  /// "OpenGL ES 3.2 ...", told as soon as there is a window.
  static void setGraphicsVersion(std::string_view version);

  static constexpr bool isForHighEndDevices = true;
  static constexpr bool isForLowEndDevices = false;
  /// A match that another version has saved may not be resumed.
  static constexpr bool isSaveModeCompatible = false;
  /// The build type "Debug".
  static const bool isDevelopmentBuild;
  static inline bool isCheatMode = false;
};
