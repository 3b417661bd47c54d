#pragma once

#include <cstdint>
#include <string>

#include "core/config/config.hpp"

/// Settings of the realtime matches.
struct MultiplayerConfig : Config<MultiplayerConfig> {
  /// Has no effect: `menuBtnsConfig` decides whether the menu has the button.
  bool multiplayerEnabled = false;
  std::string defaultMpTeam = "IND";
  /// Seconds.
  int mpMatchmakingTime = 60;
  int mpReconnectionCount = 3;
  int mpConnectionAttemptCount = 5;
  // Milliseconds.
  std::uint32_t ConnectTimeout = 5000;
  std::uint32_t Timeout = 6000;
  int wait_for_cancel = 5;
  int matchingBotTime = 4;
  int matching4Time = 8;
  int matching2Time = 8;

  FIELDS(multiplayerEnabled, defaultMpTeam, mpMatchmakingTime, mpReconnectionCount, mpConnectionAttemptCount,
         ConnectTimeout, Timeout, wait_for_cancel, matchingBotTime, matching4Time, matching2Time)

  void changed() override;
};
