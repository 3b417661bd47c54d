#pragma once

#include "core/config/config.hpp"
#include "presentation/ground/stadium_info.hpp"

/// The stadiums that can be chosen, and after how many matches one is offered for a video.
struct StadiumConfig : Config<StadiumConfig> {
  StadiumInfo::Records stadiumConfig;
  int stadiumRvAfterNoOfMatches = 0;

  FIELDS(stadiumConfig, stadiumRvAfterNoOfMatches)

  StadiumConfig();
  void changed() override;
};
