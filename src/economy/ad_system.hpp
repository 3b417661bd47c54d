#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "economy/ad_config.hpp"
#include "engine/global.hpp"

/// Decides whether an advertisement shows at a spot: two gates of time, then the global pattern against the spot's own.
/// Rewarded videos show whenever the player asks for one.
class AdSystem {
 public:
  static inline engine::Global<AdSystem> instance;

  /// The player has come to a spot. `withMode` adds the suffix of the match's mode to its name.
  void atAdSpot(std::string_view adSpotName, bool withMode, const std::function<void()>& beforeShowingAds = {});
  void atAdSpot(std::string_view adSpotName, const char* mode, const std::function<void()>& beforeShowingAds = {});

  /// One of the two is called: at once where there is no video.
  void ShowRewardedVideoVI(std::string_view adSpot, const std::function<void()>& completed,
                           const std::function<void()>& failed);
  void ShowRewardedVideoV(std::string_view adSpot, const std::function<void()>& completed,
                          const std::function<void()>& failed) {
    ShowRewardedVideoVI(adSpot, completed, failed);
  }

  /// None where no such spot is configured.
  AdSpot* getAdSpot(std::string_view adSpotName) { return config().getAdSpot(adSpotName); }
  void resetAdSpotCounter(std::string_view adSpotName);

  void UpdateLastInterstitialShownTime();
  void UpdateLastVideoShownTime();
  void UpdatelastShownRvDelta();

  static constexpr std::string_view kInterstitial = "interstitial", kRewardedVideo = "rewardedVideo";
  /// The analytics.
  static void tell(std::string_view adType, std::string_view action, std::string_view adSpot,
                   std::string_view adSourceName, std::string_view failedReason = "None");

 private:
  /// From its first use on the same, whatever is fetched later.
  AdConfig& config();
  float getInTimeMultiplier();
  double sinceLastAd() const;
  void processGameAdPattern(const AdSpot& adSpot);
  void ShowI(const AdSpot& adSpot);

  std::optional<AdConfig> adConfig;
  // Seconds since the start, which nothing slows down.
  double lastVideoShownAt = 0, lastInterstitialShownAt = 0, lastRewardedAdShownAt = 0;
};
