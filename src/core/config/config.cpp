#include "core/config/config.hpp"

#include <algorithm>
#include <array>

namespace json = engine::json;

namespace {

/// The order in which `writeAll` puts the values. Names that are missing here come last.
constexpr std::array kFormat = std::to_array<std::string_view>({
    "enableHttp",
    "enableQuizByte",
    "menuBtnsConfig",
    "requestTimeout",
    "greedyRefreshInterval_GPTL",
    "greedyRefreshInterval_GPPM",
    "configType",
    "NoWin_TIMINGBOOST",
    "OneWin_TIMINGBOOST",
    "Normal_TIMINGBOOST",
    "NoWin_POWER_BOOST",
    "OneWin_POWER_BOOST",
    "Normal_POWER_BOOST",
    "NoWin_TARGET_BOOST",
    "OneWin_TARGET_BOOST",
    "Normal_TARGET_BOOST",
    "directTutorial",
    "optionalTutorial",
    "forceTutorial",
    "optionalUpdate",
    "forceUpdate",
    "defaultControls",
    "updateHeading",
    "updateMsg",
    "tutorialMsg",
    "defaultYourTeam",
    "defaultOpptTeam",
    "allTournamentsConfig",
    "quick",
    "tournament",
    "testMatch",
    "t20",
    "oneDay",
    "zcl",
    "testMatchCT",
    "t20CT",
    "oneDayCT",
    "wtc",
    "kovaJourney",
    "multiplayer1vs1",
    "multiplayerPwF",
    "zcplAuction",
    "kovaCareer",
    "bagdropProbability",
    "proBagProbability",
    "championBagProbability",
    "starBagProbability",
    "bagdropWinningStreak",
    "energyRefillTime",
    "customSeriesConfig",
    "enableCoinRewardMultiplierRV",
    "coinRewardMultiplierOnRV",
    "easeOffAfterOvers",
    "easeOffRRMultiplier",
    "disableBowlingAI",
    "enableZclButton",
    "zclRewardNotificationRefreshTime",
    "zclContestleaderboardRefreshTime",
    "zclMonthlyWeeklyLeaderboardRefreshTime",
    "stadiumRvAfterNoOfMatches",
    "stadiumConfig",
    "minReqRamCrowdAnim",
    "frameQueueCount",
    "autoLoginAttempts",
    "above6GBGS",
    "above4GBUpTo6GBGS",
    "above2GBUpto4GBGS",
    "upto2GBGS",
    "enableShadowForHighSetting",
    "enableShadowForHDSetting",
    "modeAccessibilityWithoutNet",
    "modeAccessibilityWithoutLogin",
    "defaultMpTeam",
    "enableGpgAuthentication",
    "allowPlayWithoutNet",
    "enableIronSource",
    "mpMatchmakingTime",
    "mpReconnectionCount",
    "mpConnectionAttemptCount",
    "timeAPIInterval",
    "enableDolbyInNsd",
    "minAndroidVerDolby",
    "minRequiredRamDolby",
    "newDolbyDevices",
    "adConfig",
    "lowEndReplaySettings",
    "qxconfigRefreshTime",
    "directHitChance",
    "fbShareEnabled",
    "ZCLimageURL",
    "innerCircleRadiusForFielding",
    "runoutBuffer",
    "missedCatchChance",
    "economyVersion",
    "batchSize",
    "syncTime",
    "enableQuizlark",
    "enableGPGloginOnSplash",
    "enableGPGLoginMenu",
    "allowToPlayWithoutNetSplash",
    "newDRSenabled",
    "umpireDecisionAccuracy",
    "aiDrsCallChance",
    "lbwPitchInLineLeniency",
    "lbwWicketHitLeniency",
    "lbwImpactPositionLeniency",
    "objectiveConfigVersion",
    "multiplayerEnabled",
    "exitAdsEnabled",
    "ConnectTimeout",
    "Timeout",
    "wait_for_cancel",
    "matchingBotTime",
    "matching4Time",
    "matching2Time",
    "playBtnTextZLM",
    "rulesHeadingZLM",
    "localNotificationActive",
    "enableAppice",
    "allowFraudPost",
    "ZLM_popup_title",
    "ZLM_popup_body",
    "ZLM_popup_playBtn",
    "ZLM_popup_skipBtn",
    "ZLM_popup_enabled",
    "ZLM_popup_frequency",
    "enableCareerMode",
    "ZLM_popup_quick",
    "ZLM_popup_test",
    "ZLM_popup_tournment",
    "ZLM_popup_customtour",
    "ZLM_popup_live",
    "ZLM_popup_career",
    "ggMainMenuAdUnit",
    "ggFloatAdUnitsEnabled",
    "ggEnabled",
    "cashLeagueBannerTime",
    "rainProbability",
    "oneSignalEnabled",
    "oldKeeperEnabled",
    "newKeeperLogic",
    "fielderRunningSpeed",
    "enableDailyLoginBonus",
});

}  // namespace

std::vector<ConfigPart::Entry>& ConfigPart::parts() {
  static std::vector<Entry> parts;
  return parts;
}

bool ConfigPart::add(Entry part) {
  parts().push_back(part);
  return true;
}

void ConfigPart::resetAll() {
  for (const Entry& part : parts()) part.reset();
}

std::string ConfigPart::writeAll() {
  json::Value unordered, ordered = json::Value::object();
  for (const Entry& part : parts()) {
    const json::Value values = json::parse(part.get().write()).value();
    for (std::size_t i = 0; i < values.keys().size(); ++i) unordered.add(values.keys()[i], values.items()[i]);
  }
  for (const std::string_view name : kFormat)
    if (const json::Value* value = unordered.find(name)) ordered.add(std::string(name), *value);
  for (std::size_t i = 0; i < unordered.keys().size(); ++i)
    if (!std::ranges::count(kFormat, unordered.keys()[i])) ordered.add(unordered.keys()[i], unordered.items()[i]);
  return ordered.write();
}

void ConfigPart::mergeIntoAll(json::Value changes) {
  for (const std::string& key : std::vector(changes.keys()))
    if (const json::Value* change = changes.find(key); change && change->isNull()) changes.erase(key);
  for (const Entry& part : parts()) part.get().check(changes);
  for (const Entry& part : parts()) part.get().read(changes);
  for (const Entry& part : parts()) part.get().changed();
}

void ConfigPart::tellAll(const json::Value& fetched) {
  for (const Entry& part : parts()) part.get().fetched(fetched);
}
