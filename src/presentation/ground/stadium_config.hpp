#pragma once

#include "core/config.hpp"
#include "presentation/ground/stadium_info.hpp"

/// The grounds.
struct StadiumConfig : Config<StadiumConfig> {
  StadiumInfo::Records stadiumConfig;
  int stadiumRvAfterNoOfMatches = 0;

  FIELDS(stadiumConfig, stadiumRvAfterNoOfMatches)

  StadiumConfig();
  void changed() override;
};
