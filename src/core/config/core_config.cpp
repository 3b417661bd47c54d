#include "core/config/core_config.hpp"

#include <algorithm>

CONFIG(CoreConfig)

void CoreConfig::changed() {
  requestTimeout = std::clamp(requestTimeout, 1, 60);
  autoLoginAttempts = std::clamp(autoLoginAttempts, 0, 100);
  // At most a day: otherwise one bad configuration would keep the game from ever fetching a better one.
  qxconfigRefreshTime = std::clamp(qxconfigRefreshTime, 0.0, 86'400.0);
  frameQueueCount = std::clamp(frameQueueCount, 1, 4);
  for (int* quality : {&above6GBGS, &above4GBUpTo6GBGS, &above2GBUpto4GBGS, &upto2GBGS})
    *quality = std::clamp(*quality, 0, 7);
}
