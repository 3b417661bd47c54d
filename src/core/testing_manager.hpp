#pragma once

#include <map>

#include "engine/global.hpp"
#include "engine/preferences.hpp"

/// Modules whose log can be switched on alone.
enum class ModLog { mp1v1 };

/// Switches for developers.
class TestingManager {
 public:
  static inline engine::Global<TestingManager> instance;

  std::map<ModLog, bool> ModuleLogging{{ModLog::mp1v1, false}};
  bool moveBallByMovePosition = false;
  bool useWaitForFixedUpdateOrZero = false;
  bool enableIK = true;

  /// Whether developers' logs are printed.
  static bool isLoggingEnable() { return engine::preferences::getText("logging", "false") == "true"; }
  static void setLoggingEnable(bool enable) { engine::preferences::set("logging", enable ? "true" : "false"); }
};
