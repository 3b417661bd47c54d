#include "core/debugging/testing_manager.hpp"

#include <array>
#include <string>

#include "engine/json.hpp"
#include "engine/preferences.hpp"

namespace preferences = engine::preferences;
using engine::json::Value;

namespace {

constexpr const char* kStoredUnder = "ModuleLog";
constexpr std::array kModules{ModLog::mp1v1};

void store(const std::map<ModLog, bool>& switches) {
  Value all = Value::object();
  for (const auto& [module, isOn] : switches) all[nameOf(module)] = isOn;
  preferences::set(kStoredUnder, all.write());
}

std::map<ModLog, bool> allOff() {
  std::map<ModLog, bool> switches;
  for (const ModLog module : kModules) switches[module] = false;
  return switches;
}

}  // namespace

std::string_view nameOf(ModLog /*module*/) { return "mp1v1"; }

/// Reads which modules log. A module that the stored text does not name is silent.
TestingManager::TestingManager() : ModuleLogging(allOff()) {
  const Value stored = engine::json::parse(preferences::getText(kStoredUnder)).value_or(Value());
  for (auto& [module, isOn] : ModuleLogging) isOn = stored[nameOf(module)].asBool();
  if (!stored.isObject()) store(ModuleLogging);
}

bool TestingManager::isLoggingEnable() { return preferences::getText("logging", "false") == "true"; }
void TestingManager::setLoggingEnable(bool enable) { preferences::set("logging", enable ? "true" : "false"); }

void TestingManager::initModLog() { store(instance->ModuleLogging = allOff()); }

void TestingManager::ChangeModuleLogs(ModLog logid) {
  bool& isOn = instance->ModuleLogging[logid];
  isOn = !isOn;
  store(instance->ModuleLogging);
}
