#include "economy/admob_ads_handler.hpp"

#include <utility>

#include "core/build_settings.hpp"
#include "economy/ad_system.hpp"
#include "engine/scene.hpp"
#include "engine/services_ads.hpp"

namespace {

/// Without a window it is over at once: nobody could close it.
bool show(std::function<void()> closed) {
  if (!engine::headless()) return engine::ads::show(std::move(closed));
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

void AdMobAdsHandler::LoadInterstitialAd() { interstitialAd = load(BuildSettings::get().interstitialAdId); }
void AdMobAdsHandler::LoadRewardedAd() { rewardedAd = load(BuildSettings::get().rewardAdId); }

void AdMobAdsHandler::ShowInterstitialAd(std::string_view adSpot) {
  interstitialAd.isReady = false;
  const auto tell = [this, spot = std::string(adSpot)](std::string_view action, std::string_view failedReason) {
    AdSystem::tell(AdSystem::kInterstitial, action, spot, interstitialAd.source, failedReason);
  };
  const auto closed = [this, tell] {
    tell("completed", "None");
    LoadInterstitialAd();
    AdSystem::instance->UpdateLastInterstitialShownTime();
  };
  if (show(closed)) return;
  tell("showfailed", "InternalError");
  LoadInterstitialAd();
}

void AdMobAdsHandler::ShowRewardedAd(std::string_view adSpot, const std::function<void()>& OnRvCompleted,
                                     const std::function<void()>& OnRvFailed) {
  rewardedAd.isReady = false;
  const auto finish = [this, spot = std::string(adSpot)](const std::function<void()>& then, std::string_view action,
                                                         std::string_view failedReason) {
    if (then) then();
    AdSystem::tell(AdSystem::kRewardedVideo, action, spot, rewardedAd.source, failedReason);
    LoadRewardedAd();
  };
  if (!show([finish, OnRvCompleted] { finish(OnRvCompleted, "completed", "None"); }))
    finish(OnRvFailed, "showfailed", "InternalError");
}
