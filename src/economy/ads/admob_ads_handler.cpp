#include "economy/ads/admob_ads_handler.hpp"

#include <array>
#include <utility>

#include "core/analytics/analytics_event_system.hpp"
#include "core/config/build_settings.hpp"
#include "economy/ads/ad_system.hpp"
#include "engine/at.hpp"
#include "engine/scene.hpp"
#include "engine/services_ads.hpp"

namespace {

constexpr int kInternalError = 0;
/// Seconds after which the player may close an interstitial. It is short, since nobody has asked for one.
constexpr int kBreak = 1;

/// Shows an advertisement. Without a window it ends at once, since nobody could close it.
bool show(std::function<void()> closed, int seconds) {
  if (!engine::headless()) return engine::ads::show(std::move(closed), seconds);
  closed();
  return true;
}

}  // namespace

AdMobAdsHandler::AdMobAdsHandler() {
  LoadInterstitialAd();
  LoadRewardedAd();
}

AdMobAdsHandler::Held AdMobAdsHandler::load(std::string_view unit) {
  const auto source = engine::ads::load(unit);
  return {source.value_or(""), source.has_value()};
}

/// Loads an interstitial, if the game has an account for them: without one nobody pays for it. A rewarded video is
/// always loaded, because the player asks for it.
void AdMobAdsHandler::LoadInterstitialAd() {
  const std::string& unit = BuildSettings::get().interstitialAdId;
  interstitialAd = unit.empty() ? Held() : load(unit);
}
void AdMobAdsHandler::LoadRewardedAd() { rewardedAd = load(BuildSettings::get().rewardAdId); }

void AdMobAdsHandler::ShowInterstitialAd(std::string_view adSpot) {
  currentAdSpot = adSpot;
  interstitialAd.isReady = false;
  const auto closed = [this] {
    RegisterAdCompleteEvent(AdSystem::kInterstitial, interstitialAd.source);
    LoadInterstitialAd();
    AdSystem::instance->UpdateLastInterstitialShownTime();
  };
  if (show(closed, kBreak)) return;
  RegisterAdShowFailedEvent(AdSystem::kInterstitial, GetErrorName(kInternalError), interstitialAd.source);
  LoadInterstitialAd();
}

void AdMobAdsHandler::ShowRewardedAd(std::string_view adSpot, const std::function<void()>& OnRvCompleted,
                                     const std::function<void()>& OnRvFailed) {
  currentAdSpot = adSpot;
  rewardedAd.isReady = false;
  const auto closed = [this, OnRvCompleted] {
    if (OnRvCompleted) OnRvCompleted();
    RegisterAdCompleteEvent(AdSystem::kRewardedVideo, rewardedAd.source);
    LoadRewardedAd();
  };
  if (show(closed, engine::ads::kLength)) return;
  if (OnRvFailed) OnRvFailed();
  RegisterAdShowFailedEvent(AdSystem::kRewardedVideo, GetErrorName(kInternalError), rewardedAd.source);
  LoadRewardedAd();
}

// Reports to the analytics.

std::string_view AdMobAdsHandler::GetErrorName(int ErrorCode) {
  constexpr std::array<std::string_view, 4> kNames{"InternalError", "InvalidRequest", "NetworkError", "NoFill"};
  return ErrorCode >= 0 && std::cmp_less(ErrorCode, kNames.size()) ? engine::at(kNames, ErrorCode) : "None";
}

void AdMobAdsHandler::RegisterAdCompleteEvent(std::string_view adType, std::string_view mediationName) const {
  AnalyticsEventSystem::AdsEvent(adType, "completed", AdSystem::kNetwork, currentAdSpot, "None", mediationName);
}
void AdMobAdsHandler::RegisterAdShowFailedEvent(std::string_view adType, std::string_view failedReason,
                                                std::string_view mediationName) const {
  AnalyticsEventSystem::AdsEvent(adType, "showfailed", AdSystem::kNetwork, currentAdSpot, failedReason, mediationName);
}
