#pragma once

#include <string>

#include "core/config.hpp"

/// What the services of the phone and the servers are used for, and how patiently; graphics and controls at first.
struct CoreConfig : Config<CoreConfig> {
  bool enableHttp = true;
  /// Seconds.
  int requestTimeout = 30;
  std::string configType = "Default";
  /// Seconds.
  int timeAPIInterval = 420;
  /// Seconds.
  double qxconfigRefreshTime = 10;
  /// Of the economy's own configuration.
  std::string economyVersion = "1.10";

  int autoLoginAttempts = 1;
  bool enableGpgAuthentication = true;
  bool enableGPGloginOnSplash = true;
  bool enableGPGLoginMenu = false;
  bool fbShareEnabled = false;

  /// As in `ControlType`.
  int defaultControls = 4;
  bool lowEndReplaySettings = true;
  int frameQueueCount = 2;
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
