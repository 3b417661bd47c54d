#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/global.hpp"

/// Keeps an interstitial and a rewarded video ready, and shows them. `AdSystem` decides when.
class AdMobAdsHandler {
 public:
  static inline engine::Global<AdMobAdsHandler> instance;

  AdMobAdsHandler();

  bool IsInterstitialReady() const { return interstitialAd.isReady; }
  bool IsRewardedAdReady() const { return rewardedAd.isReady; }
  // The network that the loaded or running advertisement comes from.
  const std::string& currentIntertitialAdMediation() const { return interstitialAd.source; }
  const std::string& currentRewardedAdMediation() const { return rewardedAd.source; }

  void LoadInterstitialAd();
  void LoadRewardedAd();
  void ShowInterstitialAd(std::string_view adSpot);
  /// Shows the video. It counts as completed even if the player closes it early.
  void ShowRewardedAd(std::string_view adSpot, const std::function<void()>& OnRvCompleted,
                      const std::function<void()>& OnRvFailed);

  /// The name of an error code; "None" for an unknown code.
  static std::string_view GetErrorName(int ErrorCode);
  void RegisterAdCompleteEvent(std::string_view adType, std::string_view mediationName) const;
  void RegisterAdShowFailedEvent(std::string_view adType, std::string_view failedReason,
                                 std::string_view mediationName) const;

 private:
  struct Held {
    std::string source;
    bool isReady = false;
  };
  static Held load(std::string_view unit);

  Held interstitialAd, rewardedAd;
  /// The spot of the advertisement that is running.
  std::string currentAdSpot;
};
