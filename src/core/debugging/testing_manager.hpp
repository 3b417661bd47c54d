#pragma once

#include <map>
#include <string_view>

#include "engine/global.hpp"
#include "engine/per_game.hpp"

/// Modules whose log can be switched on alone.
enum class ModLog { mp1v1 };

/// Switches for developers. Every game has them, with values that suit a player until somebody changes them.
class TestingManager {
 public:
  static inline engine::Global<TestingManager> instance;

  TestingManager();

  bool enableInterstitialAd = true;
  bool enableVideoAd = true;
  /// Moves the ball through its physics body instead of setting its position.
  bool moveBallByMovePosition = false;
  /// Moves the ball with the steps of the physics instead of once a frame.
  bool useWaitForFixedUpdateOrZero = false;
  bool enableIK = true;
  std::map<ModLog, bool> ModuleLogging;
  bool useHttps = true;
  static inline engine::PerGame<bool> enableModelCustomizationScreen = true;

  /// Whether developers' logs are printed. Kept across starts.
  static bool isLoggingEnable();
  static void setLoggingEnable(bool enable);

  /// Switches the logs of all modules off.
  static void initModLog();
  /// Switches one module's log on or off, also for later starts.
  static void ChangeModuleLogs(ModLog logid);
  static void handleModelCustomization() { enableModelCustomizationScreen = !enableModelCustomizationScreen; }
};

/// The module's name, in the preferences and in front of its messages.
std::string_view nameOf(ModLog module);
