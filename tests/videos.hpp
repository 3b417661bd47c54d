#pragma once

#include "economy/ads/admob_ads_handler.hpp"
#include "engine/services_ads.hpp"

/// Sets whether there is a video to watch for a reward. At the start of a test there is one.
inline void setVideoReady(bool isReady) {
  engine::ads::setNetwork(
      [isReady](std::string_view) { return isReady ? std::optional<std::string>("network") : std::nullopt; });
  AdMobAdsHandler::instance->LoadRewardedAd();
}
