#include "../game.hpp"
#include "ballplay/played_match.hpp"
#include "devtools/finger.hpp"
#include "economy/ads/ad_system.hpp"
#include "economy/ads/admob_ads_handler.hpp"
#include "economy/ads/app_lovin_incent_video_ads.hpp"
#include "economy/ads/lumivault.hpp"
#include "economy/prices/economy_values.hpp"
#include "engine/preferences.hpp"
#include "engine/services_ads.hpp"
#include "engine/time.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"

namespace {

/// The player reaches an ad spot `later` seconds after the start, or after the visit before.
struct Visit {
  int later;
  const char* spot;
  bool isAdDue;
};

struct AdSpots : Game {
  AdSpots() {
    deploy(R"({"interstitialAdId": "unit"})");
    engine::preferences::set("keepItEasyForFirstMatch", 2);
    engine::ads::setNetwork([this](std::string_view) {
      ++loads;
      return hasAds ? std::optional<std::string>("network") : std::nullopt;
    });
  }
  /// Loads an ad and visits the spot. If it was shown, the next one is loaded: that is how the test sees it.
  bool showsAt(const char* spot) {
    AdMobAdsHandler::instance->LoadInterstitialAd();
    const int before = loads;
    AdSystem::instance->atAdSpot(spot, "");
    return loads > before;
  }
  static void wait(int seconds) { engine::runFrames(seconds * 60); }
  void follow(const std::vector<Visit>& visits) {
    for (std::size_t i = 0; i < visits.size(); ++i) {
      wait(visits[i].later);
      EXPECT_EQ(showsAt(visits[i].spot), visits[i].isAdDue) << "visit " << i + 1 << ", " << visits[i].spot;
    }
  }

  int loads = 0;
  bool hasAds = true;
};

TEST_F(AdSpots, ShowOnceEnoughTimeHasPassedSinceTheLast) {
  follow({{70, "Pause", false}, {15, "Pause", true}, {70, "Pause", false}, {15, "inningSummary", true}});
}

TEST_F(AdSpots, LeaveANewcomerInPeaceForLonger) {
  engine::preferences::set("keepItEasyForFirstMatch", 0);
  follow({{100, "Pause", false}, {70, "Pause", true}});
}

TEST_F(AdSpots, FollowThePatternsOfSpotAndGame) {
  wait(1);  // until the server's configuration has come
  AdConfig& config = EconomyValues::get().adConfig;
  config.gameAdPattern.adPattern = "0*2.I.V";
  config.spots = {{"often", "V"}, {"seldom", "D.IV"}, {"broken", "I*x.*.I*99999999"}};
  config.minTimeBetweenAds = config.inTime = 0;
  config.maxTimeBetweenAds = 100;
  follow({{1, "seldom", false},  // "D" shows nothing, and the game's own pattern does not move on
          {1, "often", false},   // "0" shows nothing
          {100, "often", true},  // the last ad was long ago, so "0" is skipped for "I"
          {1, "unheardOf", false},
          {1, "broken", false},
          {1, "seldom", true},  // "IV" lets "V" show an ad
          {1, "seldom", false},
          {1, "often", false}});  // "0" shows nothing
}

TEST_F(AdSpots, ShowNothingWhereNobodyPaysForIt) {
  deploy("{}");
  follow({{300, "Pause", false}});
}

TEST_F(AdSpots, APatternThatOnlySkipsEnds) {
  AdConfig& config = EconomyValues::get().adConfig;
  config.gameAdPattern.adPattern = "0.0";
  config.maxTimeBetweenAds = 0;
  follow({{300, "Pause", false}});
}

TEST_F(AdSpots, ARewardIsEarnedOnlyWhereThereIsAVideo) {
  hasAds = false;
  std::string told;
  const auto ask = [&] {
    told.clear();
    AdSystem::instance->ShowRewardedVideoVI("RV_Test", [&] { told += "earned"; }, [&] { told += "refused"; });
    return told;
  };
  EXPECT_EQ(ask(), "refused");
  hasAds = true;
  EXPECT_EQ(ask(), "refused");  // it has only now been loaded
  EXPECT_EQ(ask(), "earned");
  EXPECT_EQ(ask(), "earned");
}

TEST_F(AdSpots, WithAWindowThePlayerClosesTheVideo) {
  engine::setHeadless(false);
  bool isEarned = false;
  AdSystem::instance->ShowRewardedVideoVI("RV_Test", [&] { isEarned = true; }, {});
  EXPECT_FALSE(Finger::press("closeAd"));
  wait(engine::ads::kLength);
  EXPECT_FALSE(isEarned);
  EXPECT_TRUE(Finger::press("closeAd"));
  EXPECT_TRUE(isEarned);
}

/// The name of the sponsor over the match; empty if none is visible.
std::string sponsor() {
  for (const engine::Object* plate : engine::currentScene().root().need("adHolder").children())
    if (plate->isActive()) return dynamic_cast<const engine::ui::Text&>(*plate->children().front()).text;
  return "";
}

TEST(Sponsor, StandsOverPlayAloneAndChanges) {
  PlayedMatch match{Kova::Core::Common::ControlType::JOYSTICK_PRO};
  EXPECT_EQ(sponsor(), "");
  ASSERT_TRUE(match.runTo(InningStates::ballDelivered));
  const std::string first = sponsor();
  EXPECT_NE(first, "");
  const auto isCutSceneOn = [] { return CutSceneManager::csm->activeCutScene; };
  ASSERT_TRUE(engine::runUntil(isCutSceneOn, 3600 * 5));  // at the latest after the innings
  EXPECT_EQ(sponsor(), "");
  EXPECT_TRUE(engine::runUntil([&] { return !sponsor().empty() && sponsor() != first; }, 3600 * 3));
}

TEST_F(AdSpots, AnApprovedVideoPaysTheSameWhateverItIsWorth) {
  const auto coins = [] { return engine::preferences::getInt("totalCoins"); };
  const int before = coins();
  for (const char* told : {"LOADEDREWARDED", "REWARDAPPROVEDINFO|10|Coins", "HIDDENREWARDED"})
    AppLovinIncentVideoAds::onAppLovinEventReceived(told);
  EXPECT_EQ(coins(), before + 50);
}

// Which advertisement network shows which banner.

constexpr const char* kList = R"(<?xml version="1.0"?>
<!DOCTYPE plist [<!ENTITY secret SYSTEM "file:///etc/hostname">]>
<plist version="1.0"><dict>
  <key>Constants</key><dict><key>Admob</key><dict><key>appID</key><string>&secret;</string></dict></dict>
  <key>Setup</key><dict><key>Banner</key><dict>
    <key>OnPauseMenu</key><dict><key>fbBanner</key><integer>1</integer><key>showAfterCount</key><integer>3</integer></dict>
    <key>OnCustomSetting</key><dict>
      <key>fbBanner</key><integer>2</integer><key>admobBanner</key><integer>0</integer>
      <key>showAfterCount</key><integer>1</integer></dict>
  </dict></dict>
  <key>Fallback</key><dict><key>Banner</key><dict>
    <key>admobBanner</key><integer>2</integer><key>fbBanner</key><integer>1</integer>
    <key>applovinBanner</key><integer>0</integer></dict></dict>
</dict></plist>)";

TEST(AdNetworks, TheNextOneIsTriedWhereOneFails) {
  using enum LumivaultData::AdType;
  using Names = std::vector<std::string>;
  LumivaultData::Lumivault client;
  for (const char* bad : {"", "<plist", "<plist version='1.0'><array/></plist>"}) EXPECT_FALSE(client.readPList(bad));
  EXPECT_EQ(client.onEvent("OnPauseMenu"), Names());

  ASSERT_TRUE(client.readPList(kList));
  EXPECT_EQ(client.constants["Admob"]["appID"].asText(), "&secret;");
  for (const bool isDue : {false, false, true, false, false, true})
    EXPECT_EQ(client.onEvent("OnPauseMenu"), isDue ? Names{"fbBanner"} : Names());
  EXPECT_EQ(client.onEvent("OnCustomSetting"), Names{"fbBanner"});

  EXPECT_EQ(client.HandleAdFailedFallBack(Banner), "admobBanner");
  EXPECT_EQ(client.HandleAdFailedFallBack(Banner), "");
  EXPECT_EQ(client.HandleAdFailedFallBack(Banner), "admobBanner");
  client.HandleAdSuccess(Banner);
  EXPECT_EQ(client.HandleAdFailedFallBack(Banner), "");
}

}  // namespace
