#include "economy/prices/economy_values.hpp"

#include <algorithm>

#include "economy/prices/economy_config.hpp"

CONFIG(EconomyValues)

EconomyValues::EconomyValues() : adConfig(AdConfig::getDefaultAdConfig()) {}

void EconomyValues::changed() {
  coinRewardMultiplierOnRV = std::clamp(coinRewardMultiplierOnRV, 1, 100);
  batchSize = std::clamp(batchSize, 1, 1000);
  syncTime = std::clamp(syncTime, 1, 86'400);
  for (int* seconds : {&greedyRefreshInterval_GPTL, &greedyRefreshInterval_GPPM})
    *seconds = std::clamp(*seconds, 1, 3600);
}

void EconomyValues::fetched(const engine::json::Value& configuration) {
  const std::string version = configuration["economyVersion"].asText();
  if (!version.empty() && version != EconomyConfig::version) EconomyConfig::instance->Refresh(version);
}
