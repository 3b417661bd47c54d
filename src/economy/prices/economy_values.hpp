#pragma once

#include "core/config/config.hpp"
#include "economy/ads/ad_config.hpp"

/// Settings for rewards, for sending transactions, and for advertisements.
struct EconomyValues : Config<EconomyValues> {
  bool enableCoinRewardMultiplierRV = true;
  int coinRewardMultiplierOnRV = 2;
  int batchSize = 2;
  /// The time between two periodic syncs of transactions, in seconds.
  int syncTime = 300;

  AdConfig adConfig;
  bool enableIronSource = true;
  bool exitAdsEnabled = false;
  bool ggEnabled = true;
  bool ggMainMenuAdUnit = true;
  bool ggFloatAdUnitsEnabled = true;
  // How long a sponsor's sign stays, in seconds: during play, and in a paused match.
  int greedyRefreshInterval_GPTL = 30;
  int greedyRefreshInterval_GPPM = 15;

  FIELDS(enableCoinRewardMultiplierRV, coinRewardMultiplierOnRV, batchSize, syncTime, adConfig, enableIronSource,
         exitAdsEnabled, ggEnabled, ggMainMenuAdUnit, ggFloatAdUnitsEnabled, greedyRefreshInterval_GPTL,
         greedyRefreshInterval_GPPM)

  EconomyValues();
  void changed() override;
  void fetched(const engine::json::Value& configuration) override;
};
