#include "core/config/qx_app_config.hpp"

#include <algorithm>

#include "core/config/config.hpp"
#include "core/config/core_config.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/requests/game_apis.hpp"
#include "engine/dates.hpp"
#include "engine/http.hpp"
#include "engine/log.hpp"
#include "engine/ordered_map.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "engine/window.hpp"

namespace json = engine::json;
namespace preferences = engine::preferences;

ENGINE_COMPONENT(QxAppConfig)

namespace {

using Accessibility = std::map<std::string, bool, std::less<>>;

constexpr const char* kLastPull = "lastSuccessfulPull";
constexpr const char* LOGIN_ATTEMPTS = "_n_totalLoginAttempts";
constexpr const char* REMAINING_ATTEMPTS = "_n_remainingLoginAttempts";
/// Seconds to wait for the service. A later reply takes effect in the next run only.
constexpr double kPatience = 4;

CoreConfig& config() { return CoreConfig::get(); }

void log(MyDebug::Said message, MyDebug::Said value = {}) { MyDebug::LogColor(message, value, "gray"); }

std::string cacheKey() { return "AppConfig" + GameAPIs::versionNameVal; }

/// The list of modes in JSON with every mode forbidden. It holds until a configuration says otherwise.
std::string noModes() {
  std::string text = "{";
  for (const char* mode : {"WTC", "CustomTour", "ZCL", "KovaCareer", "LiveEvent", "TestMatch", "Quick", "Tournament",
                           "Auction", "KovaJourney", "PVP", "Multiplayer1vs1"})
    text += (text.size() > 1 ? ",\"" : "\"") + std::string(mode) + "\":false";
  return text + "}";
}

Accessibility allModesClosed() {
  Accessibility map;
  for (const char* mode : {"WTC", "CustomTour", "ZCL", "LiveEvent", "TestMatch", "Quick", "Tournament", "KovaCareer",
                           "Auction", "KovaJourney", "PVP", "Multiplayer1vs1", "MultiplayerPwF"})
    map[mode] = false;
  return map;
}

/// True where the last configuration was fetched so recently that no new one is needed. A clock that was set back a
/// little does not count as a reason.
bool isFresh(const std::string& lastPull) {
  const auto pulledAt = engine::text::toInteger(lastPull);
  if (!pulledAt) {
    engine::logError("======   LoadConfig exception======'" + lastPull + "' is no time");
    return false;
  }
  const double ticks = static_cast<double>(engine::time::localTicks()) - static_cast<double>(*pulledAt);
  const double age = ticks / engine::dates::kTicksPerSecond;
  return age > -1000 && age < config().qxconfigRefreshTime;
}

engine::http::Request configRequest() {
  const std::string apiCall = GameAPIs::GetConfigAPIUrl();
  log("QX config URL ::  ", apiCall);
  return engine::http::form(apiCall,
                            {{GameAPIs::partnerNameKey, GameAPIs::partnerNameVal},
                             {GameAPIs::versionNumberKey, GameAPIs::versionNumberVal},
                             {GameAPIs::versionNameKey, GameAPIs::versionNameVal},
                             {GameAPIs::packageNameKey, GameAPIs::packageNameVal}},
                            config().requestTimeout);
}

/// The configuration in a reply. Nothing, and a line in the log, where the reply holds none.
std::optional<json::Value> configIn(const engine::http::Reply& reply) {
  if (reply.failed()) {
    log("Config network error :: ", reply.error);
  } else if (reply.body.empty()) {
    log("Config is null");
  } else {
    log("Config's loaded data ", reply.body);
    const json::Value body = json::parse(reply.body).value_or(json::Value());
    if (body["qxAppConfig"].isObject()) return body["qxAppConfig"];
    log("Config is null or empty ");
  }
  return std::nullopt;
}

/// Reads a list of modes. Leaves `into` unchanged where the text is no such list.
void parseAccessibility(std::string_view text, Accessibility& into) {
  const auto value = json::parse(text);
  if (!value || !value->isObject() || !std::ranges::all_of(value->items(), &json::Value::isBool))
    return engine::logWarning("The modes' accessibility cannot be read");
  json::readValue(*value, into);
}

bool isAllowed(const Accessibility& map, std::string_view mode) {
  const auto found = map.find(mode);
  return found == map.end() || found->second;
}

}  // namespace

Accessibility QxAppConfig::_modeAccessibilityWithoutNet = allModesClosed();
Accessibility QxAppConfig::_modeAccessibilityWithoutLogin = allModesClosed();

bool QxAppConfig::GetModeAccessibility(std::string_view mode) { return isAllowed(_modeAccessibilityWithoutNet, mode); }
bool QxAppConfig::GetModeAccessibilityWithoutLogin(std::string_view mode) {
  return isAllowed(_modeAccessibilityWithoutLogin, mode);
}

void QxAppConfig::InitDefaultModeAccessibility() {
  config().modeAccessibilityWithoutNet = noModes();
  _modeAccessibilityWithoutNet = allModesClosed();
}
void QxAppConfig::InitDefaultModeWithoutLoginAccessibility() {
  config().modeAccessibilityWithoutLogin = noModes();
  _modeAccessibilityWithoutLogin = allModesClosed();
}

void QxAppConfig::SetupModeAccessibility() {
  parseAccessibility(config().modeAccessibilityWithoutNet, _modeAccessibilityWithoutNet);
}
void QxAppConfig::SetupModeAccessibilityWithoutLogin() {
  parseAccessibility(config().modeAccessibilityWithoutLogin, _modeAccessibilityWithoutLogin);
}

void QxAppConfig::reset() {
  ConfigPart::resetAll();
  InitDefaultModeAccessibility();
  InitDefaultModeWithoutLoginAccessibility();
}

void QxAppConfig::wake() {
  reset();
  run(loadAppConfig());
  upgradeInfo::init();
  cleanupOldConfigsInPlayerPrefs();
}

engine::Routine QxAppConfig::loadAppConfig() {
  const std::string lastPull = preferences::getText(kLastPull, "NA");
  const bool hasPulled = lastPull != "NA";
  log("current loaded config :: ", getDefault());
  if (hasPulled)
    FromJsonOverwrite(getDefault(), false);
  else
    engine::logInfo("lastSuccessfulPull NA");
  SetTotalLoginAttempts();

  if (!hasPulled || !isFresh(lastPull)) {
    const double sentAt = engine::time::real();
    if (const auto fetched = configIn(co_await engine::http::send(configRequest())))
      take(*fetched, engine::time::real() - sentAt < kPatience);
    else
      FromJsonOverwrite(getDefault(), false);
  }
  appConfigLoaded = true;
}

void QxAppConfig::take(const json::Value& fetched, bool cameInTime) {
  ConfigPart::tellAll(fetched);
  const std::string text = fetched.write();
  if (cameInTime) {
    FromJsonOverwrite(text, true);
    log("Config is loaded in 4 seconds ");
  } else {
    log("Config could not load in 4 seconds so loading default config  ");
    FromJsonOverwrite(getDefault(), false);
  }
  SetDefault(text);
  preferences::set(kLastPull, std::to_string(engine::time::localTicks()));
}

bool QxAppConfig::FromJsonOverwrite(std::string_view text, bool isFetchedConfig) {
  auto changes = json::parse(text);
  if (!changes || !changes->isObject()) {
    engine::logWarning("The configuration cannot be read");
    return false;
  }
  ConfigPart::mergeIntoAll(std::move(*changes));
  log(isFetchedConfig ? "now config fetched and written to prefrences ::" : "Loading default config ::", text);
  engine::setQueuedFrames(config().frameQueueCount);
  SetupModeAccessibility();
  SetupModeAccessibilityWithoutLogin();
  return true;
}

std::string QxAppConfig::getDefault() {
  const std::string cached = preferences::getText(cacheKey());
  return cached.empty() ? ConfigPart::writeAll() : cached;
}

void QxAppConfig::SetDefault(std::string_view text) {
  preferences::set(cacheKey(), text);
  log("Config is pulled but after 4 seconds will be applied in next session  ::", text);
}

void QxAppConfig::cleanupOldConfigsInPlayerPrefs() {
  for (int hundredths = 225; hundredths <= 291; ++hundredths) {
    const std::string key = "AppConfig" + engine::text::general(hundredths / 100.0, 7);
    if (!preferences::has(key)) continue;
    preferences::remove(key);
    return;
  }
}

void QxAppConfig::SetTotalLoginAttempts() {
  const int total = preferences::getInt(LOGIN_ATTEMPTS, -1);
  const bool noneUsed = total != 0 && total == preferences::getInt(REMAINING_ATTEMPTS, -1);
  const int granted = !preferences::has(LOGIN_ATTEMPTS) || noneUsed ? config().autoLoginAttempts : 0;
  preferences::set(LOGIN_ATTEMPTS, granted);
  preferences::set(REMAINING_ATTEMPTS, granted);
}

int QxAppConfig::GetRemainingLoginAttempts() {
  return preferences::getInt(REMAINING_ATTEMPTS, preferences::getInt(LOGIN_ATTEMPTS, config().autoLoginAttempts));
}

void QxAppConfig::SetRemainingLoginAttempts() {
  preferences::set(REMAINING_ATTEMPTS, std::max(1, GetRemainingLoginAttempts()) - 1);
}

namespace {
struct MenuButton {
  int i;   // slot
  int si;  // place in it; -1 fills it
  bool active = true;
  FIELDS(i, si, active)
};
}  // namespace

std::string QxAppConfig::defaultmenuButtonsConfig() {
  const engine::OrderedMap<std::string, MenuButton> buttons = {
      {"Multiplayer1vs1", {1, -1}}, {"Tournament", {2, 0}}, {"Quick", {0, 1}}, {"GreedyNative", {0, 0}},
      {"CustomTour", {2, 1}},       {"KovaCareer", {3, 1}}, {"Bags", {6, 1}},  {"PVP", {3, 0}},
      {"Auction", {5, 0}},          {"LiveEvent", {6, 0}},  {"WTC", {5, 1}},   {"TestMatch", {4, 0}},
      {"KovaJourney", {4, 1}},
  };
  return json::write(buttons);
}

void upgradeInfo::init() {
  const std::string before = preferences::getText("prevAppVersion", "0");
  if (before == "0")
    preferences::set("timesUpgraded", 0);
  else if (before != GameAPIs::versionNameVal)
    preferences::set("timesUpgraded", noOfTimesBuildUpgraded() + 1);
  preferences::set("prevAppVersion", GameAPIs::versionNameVal);
}

int upgradeInfo::noOfTimesBuildUpgraded() { return preferences::getInt("timesUpgraded", 0); }
