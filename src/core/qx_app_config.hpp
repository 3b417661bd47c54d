#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/single.hpp"

namespace engine::json {
class Value;
}

/// Owner of the app's configuration: defaults, then the copy kept from the last run, then what the service answers
/// within four seconds. Nothing waits for it. Each
/// subsystem has its own part of the values: see "core/config.hpp".
class QxAppConfig : public engine::Single<QxAppConfig> {
 public:
  /// The fetch has ended, in whatever way.
  bool appConfigLoaded = false;

  /// Whether a mode may be used without internet, and by a guest. One that the configuration doesn't name may.
  static bool GetModeAccessibility(std::string_view mode);
  static bool GetModeAccessibilityWithoutLogin(std::string_view mode);
  // Close every mode.
  static void InitDefaultModeAccessibility();
  static void InitDefaultModeWithoutLoginAccessibility();
  // Open and close the modes as the configuration's texts say; an unreadable one changes nothing.
  static void SetupModeAccessibility();
  static void SetupModeAccessibilityWithoutLogin();

  /// The layout of the main menu's buttons: {"Quick": {"i": slot, "si": place in it or -1, "active": shown}, ...}
  static std::string defaultmenuButtonsConfig();

  // Automatic sign-ins that are left on this device.
  static void SetTotalLoginAttempts();
  static int GetRemainingLoginAttempts();
  static void SetRemainingLoginAttempts();

  /// Puts everything back to its default.
  static void reset();
  /// Merges a configuration's text into the one in force, and tells the owners of its records. False where the text is
  /// none; then nothing has changed.
  static bool FromJsonOverwrite(std::string_view json, bool isFetchedConfig);
  /// The copy kept for this version of the app, else the present values.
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
