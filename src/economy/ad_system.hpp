#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "economy/ad_config.hpp"
#include "economy/ad_spot_name.hpp"
#include "engine/global.hpp"

/// Decides whether an advertisement shows at a spot: two gates of time, then the global pattern against the spot's own.
/// Rewarded videos show whenever the player asks for one.
class AdSystem {
 public:
  static inline engine::Global<AdSystem> instance;

  /// The player has come to a spot. `withMode` adds the suffix of the match's mode to its name.
  void atAdSpot(std::string_view adSpotName, bool withMode = false, const std::function<void()>& beforeShowingAds = {});
  void atAdSpot(std::string_view adSpotName, const char* mode, const std::function<void()>& beforeShowingAds = {});

  /// What the names of spots end with in the match at hand.
  static std::string getModeName();
  /// By the player's wins and the mode, how much longer he is left in peace.
  float getInTimeMultiplier();

  /// Goes by the global pattern, as far as the spot admits its tokens.
  void processGameAdPattern(const AdSpot& adSpot) { follow(config().gameAdPattern, adSpot); }
  /// Goes by the spot's own pattern alone.
  void showAd(const AdSpot& adSpot) { follow(adSpot, adSpot); }
  /// An interstitial, unless the last one has only just gone. The four differ in nothing but their names.
  void ShowI(const AdSpot& adSpot);
  void ShowIV(const AdSpot& adSpot) { ShowI(adSpot); }
  void ShowV(const AdSpot& adSpot) { ShowI(adSpot); }
  void ShowVI(const AdSpot& adSpot) { ShowI(adSpot); }

  /// Whether one could be watched now.
  static bool hasRewardedVideo();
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

  // The analytics.
  using Text = std::string_view;
  static constexpr Text kInterstitial = "interstitial", kRewardedVideo = "rewardedVideo", kNetwork = "AdMob";
  static void RegisterRequestedEvent(Text adType, Text adSpot, Text adNetwork, Text adSourceName);
  static void RegisterStartedEvent(Text adType, Text adSpot, Text adNetwork, Text adSourceName);
  static void RegisterFailedEvent(Text adType, Text adSpot, Text adNetwork, Text failedReason, Text adSourceName);

 private:
  /// From its first use on the same, whatever is fetched later.
  AdConfig& config();
  double sinceLastAd() const;
  void follow(const AdSpot& pattern, const AdSpot& adSpot);

  std::optional<AdConfig> adConfig;
  // Seconds since the start, which nothing slows down.
  double lastVideoShownAt = 0, lastInterstitialShownAt = 0, lastRewardedAdShownAt = 0;
};
