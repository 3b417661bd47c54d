#include "economy/ad_system.hpp"

#include <algorithm>
#include <array>

#include "core/analytics_event_system.hpp"
#include "core/my_debug.hpp"
#include "economy/admob_ads_handler.hpp"
#include "economy/economy_values.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "match/match.hpp"
#include "match/played_mode.hpp"

namespace {

double now() { return engine::time::real(); }

AdMobAdsHandler& ads() { return *AdMobAdsHandler::instance; }

struct ModeMultiplier {
  std::string_view suffix;
  float AdConfig::* factor;
};
constexpr std::array<ModeMultiplier, 8> kModeMultipliers{{
    {"_Career", &AdConfig::Career_InTimeMultiplier},
    {"_Tour", &AdConfig::Tour_InTimeMultiplier},
    {"_Quick", &AdConfig::Quick_InTimeMultiplier},
    {"_Test", &AdConfig::Test_InTimeMultiplier},
    {"_WTC", &AdConfig::WTC_InTimeMultiplier},
    {"_ZCL", &AdConfig::ZCL_InTimeMultiplier},
    {"_KovaJourney", &AdConfig::ZJ_InTimeMultiplier},
    {"_Multiplayer1vs1", &AdConfig::MP_InTimeMultiplier},
}};

}  // namespace

AdConfig& AdSystem::config() {
  if (!adConfig) {
    adConfig = EconomyValues::get().adConfig;
    adConfig->Initialise();
  }
  return *adConfig;
}

// Spots.

void AdSystem::atAdSpot(std::string_view adSpotName, bool withMode, const std::function<void()>& beforeShowingAds) {
  atAdSpot(adSpotName, withMode ? PlayedMode::currentAdSuffix().c_str() : "", beforeShowingAds);
}

void AdSystem::atAdSpot(std::string_view adSpotName, const char* mode, const std::function<void()>& /*never run*/) {
  if (Match::mmd && Match::mmd->isWatched) return;
  const std::string name = std::string(adSpotName) + mode;
  if (sinceLastAd() <= config().adAfterTime * getInTimeMultiplier() || sinceLastAd() <= config().minTimeBetweenAds)
    return MyDebug::_log("Too early for an ad at ", name);
  if (const AdSpot* spot = getAdSpot(name)) processGameAdPattern(*spot);
}

float AdSystem::getInTimeMultiplier() {
  const AdConfig& times = config();
  const int wins = engine::preferences::getInt("keepItEasyForFirstMatch");
  const float byWins = wins >= 2   ? times.Normal_InTimeMultiplier
                       : wins == 1 ? times.OneWin_InTimeMultiplier
                       : wins == 0 ? times.NoWin_InTimeMultiplier
                                   : 1;
  if (engine::sceneName() != "GameScene") return byWins;
  const auto mode = std::ranges::find(kModeMultipliers, PlayedMode::currentAdSuffix(), &ModeMultiplier::suffix);
  return mode == kModeMultipliers.end() ? byWins : byWins * times.*mode->factor;
}

/// The spot is asked anew for each token, and the global pattern waits until it admits one.
void AdSystem::processGameAdPattern(const AdSpot& adSpot) {
  constexpr std::array<std::string_view, 4> kShowing{"I", "IV", "V", "VI"};
  const AdSpot& global = config().gameAdPattern;
  for (std::size_t tried = 0; tried < global.adPatternArr.size(); ++tried) {
    const std::string token = global.getPatternAtActiveIndex();
    if (!adSpot.supports(token)) return;
    const bool isPassedOver = token == "0" && sinceLastAd() > config().maxTimeBetweenAds;
    if (std::ranges::find(kShowing, token) != kShowing.end()) ShowI(adSpot);
    global.advance();
    if (!isPassedOver) return;
  }
}

void AdSystem::ShowI(const AdSpot& adSpot) {
  const AdSpot& global = config().gameAdPattern;
  if (now() - lastInterstitialShownAt <= config().minTimeBetweenInterstatialAds) {
    // Both are to stand where they stood before the visit.
    adSpot.reduceIndex();
    return global.reduceIndex();
  }
  const std::string source = ads().currentIntertitialAdMediation();
  tell(kInterstitial, "requested", adSpot.name, source);
  if (ads().IsInterstitialReady()) {
    tell(kInterstitial, "started", adSpot.name, source);
    return ads().ShowInterstitialAd(adSpot.name);
  }
  ads().LoadInterstitialAd();
  tell(kInterstitial, "failed", adSpot.name, source, "AdNotReady");
}

void AdSystem::resetAdSpotCounter(std::string_view adSpotName) {
  if (const AdSpot* spot = getAdSpot(adSpotName)) spot->resetAdPattern();
}

// Rewarded videos.

void AdSystem::ShowRewardedVideoVI(std::string_view adSpot, const std::function<void()>& completed,
                                   const std::function<void()>& failed) {
  const std::string source = ads().currentRewardedAdMediation();
  tell(kRewardedVideo, "requested", adSpot, source);
  if (ads().IsRewardedAdReady()) {
    tell(kRewardedVideo, "started", adSpot, source);
    return ads().ShowRewardedAd(adSpot, completed, failed);
  }
  if (failed) failed();
  ads().LoadRewardedAd();
  tell(kRewardedVideo, "failed", adSpot, source, "AdNotReady");
}

// Times.

double AdSystem::sinceLastAd() const {
  return now() - std::max({lastVideoShownAt, lastInterstitialShownAt, lastRewardedAdShownAt});
}

void AdSystem::UpdateLastInterstitialShownTime() { lastInterstitialShownAt = now(); }
void AdSystem::UpdateLastVideoShownTime() { lastVideoShownAt = now(); }
void AdSystem::UpdatelastShownRvDelta() {
  if (config().enableRVTimeLapseTracking) lastRewardedAdShownAt = now();
}

void AdSystem::tell(std::string_view adType, std::string_view action, std::string_view adSpot,
                    std::string_view adSourceName, std::string_view failedReason) {
  AnalyticsEventSystem::AdsEvent(adType, action, "AdMob", adSpot, failedReason, adSourceName);
}
