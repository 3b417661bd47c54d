#pragma once

#include <map>
#include <string_view>

#include "engine/global.hpp"
#include "engine/per_game.hpp"

/// Modules whose log can be switched on alone.
enum class ModLog { mp1v1 };

/// Switches for developers. They are there in every game, and as a player needs them until somebody changes them.
class TestingManager {
 public:
  static inline engine::Global<TestingManager> instance;

  TestingManager();

  bool enableInterstitialAd = true;
  bool enableVideoAd = true;
  /// The ball is moved by its body instead of being put to its place.
  bool moveBallByMovePosition = false;
  /// The ball flies on with the steps of the physics instead of the frames.
  bool useWaitForFixedUpdateOrZero = false;
  bool enableIK = true;
  std::map<ModLog, bool> ModuleLogging;
  bool useHttps = true;
  static inline engine::PerGame<bool> enableModelCustomizationScreen = true;

  /// Whether developers' logs are printed. Kept across starts.
  static bool isLoggingEnable();
  static void setLoggingEnable(bool enable);

  /// All modules are silent again.
  static void initModLog();
  /// Switches one module's log on or off, also for later starts.
  static void ChangeModuleLogs(ModLog logid);
  static void handleModelCustomization() { enableModelCustomizationScreen = !enableModelCustomizationScreen; }
};

/// As it is stored and written behind messages.
std::string_view nameOf(ModLog module);
