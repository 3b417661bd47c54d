#pragma once

#include <string>

#include "core/config/config.hpp"

/// Decides by the device's memory and system whether the crowd moves and which mix of the sounds is played.
struct PresentationConfig : Config<PresentationConfig> {
  int minReqRamCrowdAnim = 1;
  bool enableDolbyInNsd = true;
  int minAndroidVerDolby = 28;
  int minRequiredRamDolby = 3072;
  std::string newDolbyDevices;

  FIELDS(minReqRamCrowdAnim, enableDolbyInNsd, minAndroidVerDolby, minRequiredRamDolby, newDolbyDevices)
};
