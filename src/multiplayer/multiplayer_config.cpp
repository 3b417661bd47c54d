#include "multiplayer/multiplayer_config.hpp"

#include <algorithm>

CONFIG(MultiplayerConfig)

void MultiplayerConfig::changed() {
  mpMatchmakingTime = std::clamp(mpMatchmakingTime, 1, 600);
  mpReconnectionCount = std::clamp(mpReconnectionCount, 0, 20);
  mpConnectionAttemptCount = std::clamp(mpConnectionAttemptCount, 1, 20);
}
