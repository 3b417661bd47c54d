#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/single.hpp"

namespace engine::json {
class Value;
}

/// Loads the app's configuration: first the defaults, then the copy kept from the last run, then what the service
/// answers within four seconds. The game does not wait for it. Each subsystem has its own part of the values: see
/// "core/config/config.hpp".
class QxAppConfig : public engine::Single<QxAppConfig> {
 public:
  /// True once the request to the service has ended, with or without an answer.
  bool appConfigLoaded = false;

  /// True where a mode may be played without internet, and by a guest. A mode that the configuration does not name is
  /// always open.
  static bool GetModeAccessibility(std::string_view mode);
  static bool GetModeAccessibilityWithoutLogin(std::string_view mode);
  // Forbid every mode, until `SetupModeAccessibility` opens some.
  static void InitDefaultModeAccessibility();
  static void InitDefaultModeWithoutLoginAccessibility();
  // Take the allowed modes from the configuration's texts. A text that cannot be read changes nothing.
  static void SetupModeAccessibility();
  static void SetupModeAccessibilityWithoutLogin();

  /// The layout of the main menu's buttons: {"Quick": {"i": slot, "si": place in it or -1, "active": shown}, ...}
  static std::string defaultmenuButtonsConfig();

  // Count how many automatic sign-ins are left on this device.
  static void SetTotalLoginAttempts();
  static int GetRemainingLoginAttempts();
  static void SetRemainingLoginAttempts();

  /// Puts everything back to its default.
  static void reset();
  /// Merges a configuration in JSON into the current one, and passes its records on to their owners. Returns false, and
  /// changes nothing, where the text is no configuration.
  static bool FromJsonOverwrite(std::string_view json, bool isFetchedConfig);
  /// The stored copy of the configuration for this version of the app, or the current values where there is none.
  static std::string getDefault();
  static void SetDefault(std::string_view json);
  static void cleanupOldConfigsInPlayerPrefs();

 private:
  void wake() override;
  engine::Routine loadAppConfig();
  static void take(const engine::json::Value& fetched, bool cameInTime);

  static std::map<std::string, bool, std::less<>> _modeAccessibilityWithoutNet;
  static std::map<std::string, bool, std::less<>> _modeAccessibilityWithoutLogin;
};

/// Counts the versions of the app that this device has seen.
struct upgradeInfo {
  static void init();
  static int noOfTimesBuildUpgraded();
  static bool isNeverUpgaded() { return noOfTimesBuildUpgraded() == 0; }
};
