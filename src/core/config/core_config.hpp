#pragma once

#include <string>

#include "core/config/config.hpp"

/// Settings of the core: time-outs and retries, sign-in, sharing, and the first choice of graphics and controls.
struct CoreConfig : Config<CoreConfig> {
  bool enableHttp = true;
  /// How long a request may take, in seconds.
  int requestTimeout = 30;
  std::string configType = "Default";
  /// The shortest time between two requests for the server's time, in seconds.
  int timeAPIInterval = 420;
  /// How long a fetched configuration counts as new, in seconds. Until then no other is fetched.
  double qxconfigRefreshTime = 10;
  /// The version of the economy that a login asks the server for.
  std::string economyVersion = "1.10";

  int autoLoginAttempts = 1;
  bool enableGpgAuthentication = true;
  bool enableGPGloginOnSplash = true;
  bool enableGPGLoginMenu = false;
  bool fbShareEnabled = false;

  /// The control scheme of a new player, as a `ControlType`.
  int defaultControls = 4;
  bool lowEndReplaySettings = true;
  int frameQueueCount = 2;
  // The first choice of graphics quality (0 to 7), by the device's memory.
  int above6GBGS = 7;
  int above4GBUpTo6GBGS = 6;
  int above2GBUpto4GBGS = 4;
  int upto2GBGS = 2;
  bool enableShadowForHighSetting = true;
  bool enableShadowForHDSetting = true;

  // JSON texts that say for each mode whether it may be played without internet, and by a guest; see
  // `QxAppConfig::GetModeAccessibility`.
  std::string modeAccessibilityWithoutNet;
  std::string modeAccessibilityWithoutLogin;

  bool localNotificationActive = true;
  bool oneSignalEnabled = true;
  bool enableAppice = true;

  FIELDS(enableHttp, requestTimeout, configType, timeAPIInterval, qxconfigRefreshTime, economyVersion,
         autoLoginAttempts, enableGpgAuthentication, enableGPGloginOnSplash, enableGPGLoginMenu, fbShareEnabled,
         defaultControls, lowEndReplaySettings, frameQueueCount, above6GBGS, above4GBUpTo6GBGS, above2GBUpto4GBGS,
         upto2GBGS, enableShadowForHighSetting, enableShadowForHDSetting, modeAccessibilityWithoutNet,
         modeAccessibilityWithoutLogin, localNotificationActive, oneSignalEnabled, enableAppice)

  void changed() override;
};
