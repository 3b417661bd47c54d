#pragma once

#include "economy/admob_ads_handler.hpp"
#include "engine/services_ads.hpp"

/// Whether there is a video to be rewarded for. At first there is one.
inline void setVideoReady(bool isReady) {
  engine::ads::setNetwork(
      [isReady](std::string_view) { return isReady ? std::optional<std::string>("network") : std::nullopt; });
  AdMobAdsHandler::instance->LoadRewardedAd();
}
