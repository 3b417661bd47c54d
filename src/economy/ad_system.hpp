#pragma once

#include <functional>
#include <string_view>

#include "economy/ad_config.hpp"
#include "engine/global.hpp"
#include "engine/scene.hpp"
#include "engine/services_ads.hpp"

/// Decides whether an advertisement shows at a spot. None ever does but for a reward.
class AdSystem {
 public:
  static inline engine::Global<AdSystem> instance;

  /// A rewarded video is ready.
  bool hasVideo = true;

  void atAdSpot(std::string_view /*spot*/, bool /*withMode*/, const std::function<void()>& /*beforeShowingAds*/ = {}) {}
  void atAdSpot(std::string_view /*spot*/, const char* /*mode*/, const std::function<void()>& /*action*/ = {}) {}
  /// Without a window it is over at once.
  void ShowRewardedVideoV(std::string_view /*spot*/, const std::function<void()>& rewarded,
                          const std::function<void()>& failed) {
    if (hasVideo && engine::headless()) return rewarded();
    if (hasVideo && engine::ads::show(rewarded)) return;
    if (failed) failed();
  }
  void ShowRewardedVideoVI(std::string_view spot, const std::function<void()>& rewarded,
                           const std::function<void()>& failed) {
    ShowRewardedVideoV(spot, rewarded, failed);
  }
  /// None where no such spot is configured.
  AdSpot* getAdSpot(std::string_view /*name*/) { return nullptr; }
};

/// What the advertising services can do at the moment.
struct SwitchKill {
  static inline bool IsLvAdsAvailable = false;
  static inline bool IsAdShowing = false;
};

/// The native advertisement beside the match.
class GameSceneNativeAdUIHandler {
 public:
  static inline engine::Global<GameSceneNativeAdUIHandler> instance;

  void EnableAdObject() {}
  void HideNativeAd() {}
  void FetchAndEnableNativeAd() {}
};

namespace LumivaultData {

enum class AdPlacement { AdPlacementTop, AdPlacementBottom };

/// The house's own advertising service.
struct Lumivault {
  static void onPlayingG(AdPlacement /*placement*/) {}
  static void onPauseMenuG(AdPlacement /*placement*/) {}
  static void onGameoverG(AdPlacement /*placement*/) {}
  static void onCustomEventG(std::string_view /*event*/, AdPlacement /*placement*/) {}
};

}  // namespace LumivaultData
