#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "economy/ad_config.hpp"
#include "engine/json.hpp"
#include "match/game_mode.hpp"
#include "modes/custom_tour_manager.hpp"
#include "modes/tournament_handler.hpp"
#include "presentation/ground/stadium_info.hpp"

/// Every tunable value of the game. Names are those of the remote configuration, which may overwrite any of them.
struct AppConfig {
  bool enableHttp = true;
  bool enableQuizByte = false;
  /// Layout of the main menu's buttons; see `QxAppConfig::defaultmenuButtonsConfig`.
  std::string menuBtnsConfig;
  /// Seconds.
  int requestTimeout = 30;
  int greedyRefreshInterval_GPTL = 30;
  int greedyRefreshInterval_GPPM = 15;
  std::string configType = "Default";

  // How much easier it is while the player has won no match, or one.
  float NoWin_TIMINGBOOST = 0.8f;
  float OneWin_TIMINGBOOST = 0.9f;
  float Normal_TIMINGBOOST = 1;
  float NoWin_POWER_BOOST = 1.3f;
  float OneWin_POWER_BOOST = 1.2f;
  float Normal_POWER_BOOST = 1;
  float NoWin_TARGET_BOOST = 0.6f;
  float OneWin_TARGET_BOOST = 0.8f;
  float Normal_TARGET_BOOST = 1;

  bool directTutorial = false;
  bool optionalTutorial = false;
  bool forceTutorial = false;
  bool optionalUpdate = false;
  bool forceUpdate = false;
  /// As in `ControlType`.
  int defaultControls = 4;
  std::string updateHeading = "UPDATE AVAILABLE";
  std::string updateMsg = "We've improved Kova Cricket!\nUPDATE NOW to play Kova Cash League!";
  std::string tutorialMsg = "Would you like to play Tutorial ?";
  std::string defaultYourTeam = "IND";
  std::string defaultOpptTeam = "PAK";

  // The modes. Their records are those of the mode table.
  std::vector<TournamentConfig> allTournamentsConfig;
  std::shared_ptr<GameMode> quick, tournament, testMatch, t20, oneDay, zcl, testMatchCT, t20CT, oneDayCT, wtc,
      kovaJourney, multiplayer1vs1, multiplayerPwF;
  TournamentConfig zcplAuction;
  std::shared_ptr<GameMode> kovaCareer;

  // Percent.
  int bagdropProbability = 20;
  float proBagProbability = 70;
  float championBagProbability = 10;
  float starBagProbability = 20;
  int bagdropWinningStreak = 0;
  /// Minutes.
  double energyRefillTime = 5;
  std::vector<CustomSeriesConfig> customSeriesConfig;
  bool enableCoinRewardMultiplierRV = true;
  int coinRewardMultiplierOnRV = 2;
  float easeOffAfterOvers = 20;
  float easeOffRRMultiplier = 0.3f;
  bool disableBowlingAI = false;
  bool enableZclButton = false;
  // Seconds.
  float zclRewardNotificationRefreshTime = 0;
  float zclContestleaderboardRefreshTime = 60;
  float zclMonthlyWeeklyLeaderboardRefreshTime = 60;
  int stadiumRvAfterNoOfMatches = 0;
  StadiumInfo::Records stadiumConfig;
  int minReqRamCrowdAnim = 1;
  int frameQueueCount = 2;
  int autoLoginAttempts = 1;
  // The default graphics quality by the device's memory.
  int above6GBGS = 7;
  int above4GBUpTo6GBGS = 6;
  int above2GBUpto4GBGS = 4;
  int upto2GBGS = 2;
  bool enableShadowForHighSetting = true;
  bool enableShadowForHDSetting = true;
  // By name of a mode, whether it may be used so; see `QxAppConfig::GetModeAccessibility`.
  std::string modeAccessibilityWithoutNet;
  std::string modeAccessibilityWithoutLogin;
  std::string defaultMpTeam = "IND";
  bool enableGpgAuthentication = true;
  bool allowPlayWithoutNet = false;
  bool enableIronSource = true;
  int mpMatchmakingTime = 60;
  int mpReconnectionCount = 3;
  int mpConnectionAttemptCount = 5;
  int timeAPIInterval = 420;
  bool enableDolbyInNsd = true;
  int minAndroidVerDolby = 28;
  int minRequiredRamDolby = 3072;
  std::string newDolbyDevices;
  AdConfig adConfig;
  bool lowEndReplaySettings = true;
  double qxconfigRefreshTime = 10;

  // Fielding, umpires and reviews.
  float directHitChance = 0.15f;
  bool fbShareEnabled = false;
  std::vector<std::string> ZCLimageURL = std::vector<std::string>(5);
  float innerCircleRadiusForFielding = 25;
  float runoutBuffer = 0.5f;
  float missedCatchChance = 0.1f;
  std::string economyVersion = "1.10";
  int batchSize = 2;
  int syncTime = 300;
  bool enableQuizlark = true;
  bool enableGPGloginOnSplash = true;
  bool enableGPGLoginMenu = false;
  bool allowToPlayWithoutNetSplash = false;
  bool newDRSenabled = true;
  float umpireDecisionAccuracy = 0.99f;
  float aiDrsCallChance = 1;
  float lbwPitchInLineLeniency = 0.01f;
  float lbwWicketHitLeniency = 0.001f;
  float lbwImpactPositionLeniency = 0.01f;
  std::string objectiveConfigVersion = "1.2";

  // Part of the configuration's format; nothing here reads them.
  bool multiplayerEnabled = false;
  bool exitAdsEnabled = false;
  std::uint32_t ConnectTimeout = 5000;
  std::uint32_t Timeout = 6000;
  int wait_for_cancel = 5;
  int matchingBotTime = 4;
  int matching4Time = 8;
  int matching2Time = 8;
  std::string playBtnTextZLM = "PLAY";
  std::string rulesHeadingZLM = "MATCH RULES";
  bool localNotificationActive = true;
  bool enableAppice = true;
  bool allowFraudPost = false;
  std::string ZLM_popup_title = "Cash League!";
  std::string ZLM_popup_body = "Cash League is LIVE Now \n Play to Win Real Cash!";
  std::string ZLM_popup_playBtn = "PLAY";
  std::string ZLM_popup_skipBtn = "SKIP";
  bool ZLM_popup_enabled = true;
  int ZLM_popup_frequency = 1;
  bool enableCareerMode = true;
  bool ZLM_popup_quick = true;
  bool ZLM_popup_test = true;
  bool ZLM_popup_tournment = true;
  bool ZLM_popup_customtour = true;
  bool ZLM_popup_live = true;
  bool ZLM_popup_career = true;
  bool ggMainMenuAdUnit = true;
  bool ggFloatAdUnitsEnabled = true;
  bool ggEnabled = true;
  int cashLeagueBannerTime = 6;
  float rainProbability = 1;
  bool oneSignalEnabled = true;
  bool oldKeeperEnabled = false;
  bool newKeeperLogic = true;
  float fielderRunningSpeed = 7.5f;
  bool enableDailyLoginBonus = true;

  FIELDS(enableHttp, enableQuizByte, menuBtnsConfig, requestTimeout, greedyRefreshInterval_GPTL,
         greedyRefreshInterval_GPPM, configType, NoWin_TIMINGBOOST, OneWin_TIMINGBOOST, Normal_TIMINGBOOST,
         NoWin_POWER_BOOST, OneWin_POWER_BOOST, Normal_POWER_BOOST, NoWin_TARGET_BOOST, OneWin_TARGET_BOOST,
         Normal_TARGET_BOOST, directTutorial, optionalTutorial, forceTutorial, optionalUpdate, forceUpdate,
         defaultControls, updateHeading, updateMsg, tutorialMsg, defaultYourTeam, defaultOpptTeam, allTournamentsConfig,
         quick, tournament, testMatch, t20, oneDay, zcl, testMatchCT, t20CT, oneDayCT, wtc, kovaJourney,
         multiplayer1vs1, multiplayerPwF, zcplAuction, kovaCareer, bagdropProbability, proBagProbability,
         championBagProbability, starBagProbability, bagdropWinningStreak, energyRefillTime, customSeriesConfig,
         enableCoinRewardMultiplierRV, coinRewardMultiplierOnRV, easeOffAfterOvers, easeOffRRMultiplier,
         disableBowlingAI, enableZclButton, zclRewardNotificationRefreshTime, zclContestleaderboardRefreshTime,
         zclMonthlyWeeklyLeaderboardRefreshTime, stadiumRvAfterNoOfMatches, stadiumConfig, minReqRamCrowdAnim,
         frameQueueCount, autoLoginAttempts, above6GBGS, above4GBUpTo6GBGS, above2GBUpto4GBGS, upto2GBGS,
         enableShadowForHighSetting, enableShadowForHDSetting, modeAccessibilityWithoutNet,
         modeAccessibilityWithoutLogin, defaultMpTeam, enableGpgAuthentication, allowPlayWithoutNet, enableIronSource,
         mpMatchmakingTime, mpReconnectionCount, mpConnectionAttemptCount, timeAPIInterval, enableDolbyInNsd,
         minAndroidVerDolby, minRequiredRamDolby, newDolbyDevices, adConfig, lowEndReplaySettings, qxconfigRefreshTime,
         directHitChance, fbShareEnabled, ZCLimageURL, innerCircleRadiusForFielding, runoutBuffer, missedCatchChance,
         economyVersion, batchSize, syncTime, enableQuizlark, enableGPGloginOnSplash, enableGPGLoginMenu,
         allowToPlayWithoutNetSplash, newDRSenabled, umpireDecisionAccuracy, aiDrsCallChance, lbwPitchInLineLeniency,
         lbwWicketHitLeniency, lbwImpactPositionLeniency, objectiveConfigVersion, multiplayerEnabled, exitAdsEnabled,
         ConnectTimeout, Timeout, wait_for_cancel, matchingBotTime, matching4Time, matching2Time, playBtnTextZLM,
         rulesHeadingZLM, localNotificationActive, enableAppice, allowFraudPost, ZLM_popup_title, ZLM_popup_body,
         ZLM_popup_playBtn, ZLM_popup_skipBtn, ZLM_popup_enabled, ZLM_popup_frequency, enableCareerMode,
         ZLM_popup_quick, ZLM_popup_test, ZLM_popup_tournment, ZLM_popup_customtour, ZLM_popup_live, ZLM_popup_career,
         ggMainMenuAdUnit, ggFloatAdUnitsEnabled, ggEnabled, cashLeagueBannerTime, rainProbability, oneSignalEnabled,
         oldKeeperEnabled, newKeeperLogic, fielderRunningSpeed, enableDailyLoginBonus)
};
