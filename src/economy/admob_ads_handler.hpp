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
  // Where the one that is ready, or is being shown, comes from.
  const std::string& currentIntertitialAdMediation() const { return interstitialAd.source; }
  const std::string& currentRewardedAdMediation() const { return rewardedAd.source; }

  void LoadInterstitialAd();
  void LoadRewardedAd();
  void ShowInterstitialAd(std::string_view adSpot);
  /// Completed also where the player closes it early.
  void ShowRewardedAd(std::string_view adSpot, const std::function<void()>& OnRvCompleted,
                      const std::function<void()>& OnRvFailed);

  /// "None" for a code that the network does not explain.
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
  /// Of the one that is being shown.
  std::string currentAdSpot;
};
