#pragma once

#include <string>

#include "core/config.hpp"

/// Crowd and sound by what the device can do.
struct PresentationConfig : Config<PresentationConfig> {
  int minReqRamCrowdAnim = 1;
  bool enableDolbyInNsd = true;
  int minAndroidVerDolby = 28;
  int minRequiredRamDolby = 3072;
  std::string newDolbyDevices;

  FIELDS(minReqRamCrowdAnim, enableDolbyInNsd, minAndroidVerDolby, minRequiredRamDolby, newDolbyDevices)
};
