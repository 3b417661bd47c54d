#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "economy/ads/ad_config.hpp"
#include "economy/ads/ad_spot_name.hpp"
#include "engine/global.hpp"

/// Decides whether an advertisement appears at a spot. Enough time must have passed since the last one, and the global
/// pattern and the spot's own pattern must both allow it. Rewarded videos always appear when the player asks for one.
class AdSystem {
 public:
  static inline engine::Global<AdSystem> instance;

  /// Called when the player reaches a spot. `withMode` adds the ending for the current match's mode to the name.
  void atAdSpot(std::string_view adSpotName, bool withMode = false, const std::function<void()>& beforeShowingAds = {});
  void atAdSpot(std::string_view adSpotName, const char* mode, const std::function<void()>& beforeShowingAds = {});

  /// The ending of the spots' names in the current match, such as "_Tour".
  static std::string getModeName();
  /// The factor by which the time without advertisements is longer. It depends on the player's wins and on the mode.
  float getInTimeMultiplier();

  /// Follows the global pattern, as far as the spot allows its tokens.
  void processGameAdPattern(const AdSpot& adSpot) { follow(config().gameAdPattern, adSpot); }
  /// Follows the spot's own pattern alone.
  void showAd(const AdSpot& adSpot) { follow(adSpot, adSpot); }
  /// Shows an interstitial, unless the last advertisement was too recent. `ShowI`, `ShowIV`, `ShowV` and `ShowVI` do
  /// the same.
  void ShowI(const AdSpot& adSpot);
  void ShowIV(const AdSpot& adSpot) { ShowI(adSpot); }
  void ShowV(const AdSpot& adSpot) { ShowI(adSpot); }
  void ShowVI(const AdSpot& adSpot) { ShowI(adSpot); }

  /// True where a rewarded video can be watched now. Loads one if the last load has failed.
  static bool hasRewardedVideo();
  /// Shows a rewarded video, then calls `completed` or `failed`. Without a video, `failed` is called at once.
  void ShowRewardedVideoVI(std::string_view adSpot, const std::function<void()>& completed,
                           const std::function<void()>& failed);
  void ShowRewardedVideoV(std::string_view adSpot, const std::function<void()>& completed,
                          const std::function<void()>& failed) {
    ShowRewardedVideoVI(adSpot, completed, failed);
  }

  /// The spot with this name, or null.
  AdSpot* getAdSpot(std::string_view adSpotName) { return config().getAdSpot(adSpotName); }
  void resetAdSpotCounter(std::string_view adSpotName);

  void UpdateLastInterstitialShownTime();
  void UpdateLastVideoShownTime();
  void UpdatelastShownRvDelta();

  // Reports to the analytics.
  using Text = std::string_view;
  static constexpr Text kInterstitial = "interstitial", kRewardedVideo = "rewardedVideo", kNetwork = "AdMob";
  static void RegisterRequestedEvent(Text adType, Text adSpot, Text adNetwork, Text adSourceName);
  static void RegisterStartedEvent(Text adType, Text adSpot, Text adNetwork, Text adSourceName);
  static void RegisterFailedEvent(Text adType, Text adSpot, Text adNetwork, Text failedReason, Text adSourceName);

 private:
  /// The configuration that was in force at the first use. A later one does not change it.
  AdConfig& config();
  double sinceLastAd() const;
  void follow(const AdSpot& pattern, const AdSpot& adSpot);

  std::optional<AdConfig> adConfig;
  // In seconds of real time since the game started.
  double lastVideoShownAt = 0, lastInterstitialShownAt = 0, lastRewardedAdShownAt = 0;
};
