#include "core/qx_app_config.hpp"

#include <algorithm>

#include "core/app_config.hpp"
#include "core/game_apis.hpp"
#include "core/my_debug.hpp"
#include "economy/economy_config.hpp"
#include "engine/dates.hpp"
#include "engine/files.hpp"
#include "engine/http.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "engine/window.hpp"
#include "modes/level_based_manager.hpp"

namespace json = engine::json;
namespace preferences = engine::preferences;

ENGINE_COMPONENT(QxAppConfig)

namespace {

using Accessibility = std::map<std::string, bool, std::less<>>;

constexpr const char* kLastPull = "lastSuccessfulPull";
constexpr const char* kTotalAttempts = "_n_totalLoginAttempts";
constexpr const char* kRemainingAttempts = "_n_remainingLoginAttempts";
/// A reply that comes later counts for the next run only.
constexpr double kPatience = 4;

void log(MyDebug::Said message, MyDebug::Said value = {}) { MyDebug::LogColor(message, value, "gray"); }

std::string cacheKey() { return "AppConfig" + GameAPIs::versionNameVal; }

/// No mode may be used, as long as no configuration says otherwise.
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

/// The mode records: as members of the configuration, and in the mode table.
struct ModeMember {
  const char* name;
  std::shared_ptr<GameMode> AppConfig::* member;
  std::shared_ptr<GameMode>& record;
};
const ModeMember kModes[] = {
    {"quick", &AppConfig::quick, GameMode::quick},
    {"tournament", &AppConfig::tournament, GameMode::tournament},
    {"testMatch", &AppConfig::testMatch, GameMode::testMatch},
    {"t20", &AppConfig::t20, GameMode::t20},
    {"oneDay", &AppConfig::oneDay, GameMode::oneDay},
    {"zcl", &AppConfig::zcl, GameMode::zcl},
    {"testMatchCT", &AppConfig::testMatchCT, GameMode::testMatchCT},
    {"t20CT", &AppConfig::t20CT, GameMode::t20CT},
    {"oneDayCT", &AppConfig::oneDayCT, GameMode::oneDayCT},
    {"wtc", &AppConfig::wtc, GameMode::wtc},
    {"kovaJourney", &AppConfig::kovaJourney, GameMode::kovaJourney},
    {"multiplayer1vs1", &AppConfig::multiplayer1vs1, GameMode::multiplayer1vs1},
    {"multiplayerPwF", &AppConfig::multiplayerPwF, GameMode::multiplayerPwF},
    {"kovaCareer", &AppConfig::kovaCareer, GameMode::kovaCareer},
};

/// The match looks many things up by the position of its over count; every list must reach that far.
bool isWhole(const GameMode& mode, const GameMode& before) {
  const std::size_t choices = mode.allowedOvers.size();
  const auto reaches = [choices](const auto& list, const auto& old) {
    return list.size() >= std::min(choices, old.size());
  };
  const auto isIndex = [](int index, const auto& list) { return index >= 0 && index < static_cast<int>(list.size()); };
  return choices > 0 && std::ranges::all_of(mode.allowedOvers, [](int overs) { return overs > 0; }) &&
         choices <= before.allowedOvers.size() && isIndex(mode.defaultOverIndex, mode.allowedOvers) &&
         isIndex(mode.defaultModeIndex, mode.allowedModes) &&
         std::ranges::all_of(mode.allowedModes, [](Mode m) { return m >= Mode::CHASETARGET && m <= Mode::TEST; }) &&
         reaches(mode.maxOversPerBowler, before.maxOversPerBowler) &&
         reaches(mode.powerPlayOvers, before.powerPlayOvers) &&
         reaches(mode.availableWickets, before.availableWickets) &&
         reaches(mode.noOfWicketExtensions, before.noOfWicketExtensions) &&
         reaches(mode.noOfWicketSaves, before.noOfWicketSaves) &&
         reaches(mode.noOfForcedNoBall, before.noOfForcedNoBall) &&
         reaches(mode.noOfPerfectOvers, before.noOfPerfectOvers) && reaches(mode.followOnRuns, before.followOnRuns) &&
         reaches(mode.bowlingSequenceArray, before.bowlingSequenceArray) &&
         mode.allowedDifficulties.size() >= before.allowedDifficulties.size() &&
         mode.cutsceneConfig.size() >= before.cutsceneConfig.size();
}

/// Takes out what would break the game: records that are missing or lists that are too short.
void check(json::Value& changes, const AppConfig& present) {
  for (const std::string& key : std::vector(changes.keys()))
    if (const json::Value* change = changes.find(key); change && change->isNull()) changes.erase(key);
  for (const auto& [name, member, unused] : kModes) {
    const json::Value* change = changes.find(name);
    const auto& record = present.*member;
    if (!change || !record) continue;
    GameMode tried = *record;
    if (json::readValue(*change, tried) && isWhole(tried, *record)) continue;
    engine::logWarning("The configuration of mode '" + std::string(name) + "' is incomplete and was skipped");
    changes.erase(name);
  }
}

StadiumInfo::Records builtInStadiums() {
  return StadiumInfo::initialiAndGetAllStadiums(engine::files::resource("stadiums.json").value_or(""));
}

void keepWithinBounds(AppConfig& config) {
  const auto hold = [](int& value, int least, int most) { value = std::clamp(value, least, most); };
  hold(config.requestTimeout, 1, 60);
  hold(config.greedyRefreshInterval_GPTL, 1, 3600);
  hold(config.greedyRefreshInterval_GPPM, 1, 3600);
  hold(config.frameQueueCount, 1, 4);
  hold(config.autoLoginAttempts, 0, 100);
  hold(config.mpMatchmakingTime, 1, 600);
  hold(config.mpReconnectionCount, 0, 20);
  hold(config.mpConnectionAttemptCount, 1, 20);
  hold(config.batchSize, 1, 1000);
  hold(config.syncTime, 1, 86'400);
  config.energyRefillTime = std::clamp(config.energyRefillTime, 0.0, 10'080.0);
  config.ZCLimageURL.resize(5);
  std::erase_if(config.stadiumConfig, [](const auto& stadium) { return !stadium || stadium->id.empty(); });
  if (config.stadiumConfig.empty()) config.stadiumConfig = builtInStadiums();
  if (config.customSeriesConfig.size() != 3) config.customSeriesConfig = CustomTourManager::getDefaultSeriesConfig();
}

/// Keeps the last good map where the text is no list of modes.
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

AppConfig& theConfig() {
  static AppConfig config;
  return config;
}

}  // namespace

AppConfig* const QxAppConfig::config = &theConfig();
engine::Ref<QxAppConfig> QxAppConfig::instance;
Accessibility QxAppConfig::_modeAccessibilityWithoutNet = allModesClosed();
Accessibility QxAppConfig::_modeAccessibilityWithoutLogin = allModesClosed();

bool QxAppConfig::GetModeAccessibility(std::string_view mode) { return isAllowed(_modeAccessibilityWithoutNet, mode); }
bool QxAppConfig::GetModeAccessibilityWithoutLogin(std::string_view mode) {
  return isAllowed(_modeAccessibilityWithoutLogin, mode);
}

void QxAppConfig::SetupModeAccessibility() {
  parseAccessibility(config->modeAccessibilityWithoutNet, _modeAccessibilityWithoutNet);
  parseAccessibility(config->modeAccessibilityWithoutLogin, _modeAccessibilityWithoutLogin);
}

void QxAppConfig::reset() {
  *config = AppConfig();
  config->menuBtnsConfig = defaultmenuButtonsConfig();
  config->modeAccessibilityWithoutNet = config->modeAccessibilityWithoutLogin = noModes();
  _modeAccessibilityWithoutNet = _modeAccessibilityWithoutLogin = allModesClosed();

  GameMode::Initialise();
  for (const ModeMember& mode : kModes) config->*mode.member = mode.record;

  config->customSeriesConfig = CustomTourManager::getDefaultSeriesConfig();
  config->adConfig = AdConfig::getDefaultAdConfig();
  config->allTournamentsConfig = TournamentHandler::instance->GetTournamentDataFromConfig();
  config->zcplAuction = TournamentHandler::instance->GetAuctionDataFromConfig();
  StadiumInfo::allStadiums.clear();
  config->stadiumConfig = builtInStadiums();
}

void QxAppConfig::wake() {
  reset();
  instance = this;
  run(loadAppConfig());
  upgradeInfo::init();
  cleanupOldConfigsInPlayerPrefs();
}

engine::Routine QxAppConfig::loadAppConfig() {
  const std::string lastPull = preferences::getText(kLastPull, "NA");
  if (lastPull == "NA") {
    log("current loaded config :: ", getDefault());
    SetTotalLoginAttempts();
    engine::logInfo("lastSuccessfulPull NA");
  } else {
    const auto pulledAt = engine::text::toInteger(lastPull);
    log("current loaded config :: ", getDefault());
    FromJsonOverwrite(getDefault(), false);
    SetTotalLoginAttempts();
    if (pulledAt) {
      const double age = static_cast<double>(engine::time::localTicks() - *pulledAt) / engine::dates::kTicksPerSecond;
      // A clock that was set back a little is no reason to ask again.
      if (age > -1000 && age < config->qxconfigRefreshTime) {
        appConfigLoaded = true;
        co_return;
      }
    } else {
      engine::logError("======   LoadConfig exception======'" + lastPull + "' is no time");
    }
  }

  const double sentAt = engine::time::real();
  const std::string address = GameAPIs::GetConfigAPIUrl();
  log("QX config URL ::  ", address);
  const auto reply = co_await engine::http::send(engine::http::form(address,
                                                                    {{"partnerName", GameAPIs::partnerNameVal},
                                                                     {"versionNumber", GameAPIs::versionNumberVal},
                                                                     {"versionName", GameAPIs::versionNameVal},
                                                                     {"packageName", GameAPIs::packageNameVal}},
                                                                    config->requestTimeout));
  if (reply.failed()) {
    log("Config network error :: ", reply.error);
    co_return applyFallback();
  }
  if (reply.body.empty()) {
    log("Config is null");
    co_return applyFallback();
  }
  log("Config's loaded data ", reply.body);
  const auto body = json::parse(reply.body);
  const json::Value fetched = body ? (*body)["qxAppConfig"] : json::Value();
  if (!fetched.isObject()) {
    log("Config is null or empty ");
    co_return applyFallback();
  }

  const std::string economyVersion = fetched["economyVersion"].asText();
  if (!economyVersion.empty() && economyVersion != EconomyConfig::version)
    EconomyConfig::instance->Refresh(economyVersion);
  const std::string objectives = fetched["objectiveConfigVersion"].asText();
  if (!objectives.empty() && objectives != LevelBasedQuickModeConfig::instance->GetCurrentConfigVersion())
    LevelBasedQuickModeConfig::instance->RefreshData(objectives);

  const std::string text = fetched.write();
  if (engine::time::real() - sentAt < kPatience) {
    FromJsonOverwrite(text, true);
    log("Config is loaded in 4 seconds ");
  } else {
    log("Config could not load in 4 seconds so loading default config  ");
    FromJsonOverwrite(getDefault(), false);
  }
  SetDefault(text);
  preferences::set(kLastPull, std::to_string(engine::time::localTicks()));
  appConfigLoaded = true;
}

void QxAppConfig::applyFallback() {
  FromJsonOverwrite(getDefault(), false);
  appConfigLoaded = true;
}

bool QxAppConfig::FromJsonOverwrite(std::string_view text, bool isFetchedConfig) {
  auto changes = json::parse(text);
  if (!changes || !changes->isObject()) {
    engine::logWarning("The configuration cannot be read");
    return false;
  }
  check(*changes, *config);
  json::readValue(*changes, *config);
  keepWithinBounds(*config);
  log(isFetchedConfig ? "now config fetched and written to prefrences ::" : "Loading default config ::", text);
  StadiumInfo::SetAllStadiumConfigs(config->stadiumConfig);
  engine::setQueuedFrames(config->frameQueueCount);
  SetupModeAccessibility();
  TournamentHandler::instance->allTournamentsConfig = config->allTournamentsConfig;
  return true;
}

std::string QxAppConfig::getDefault() {
  const std::string cached = preferences::getText(cacheKey());
  return cached.empty() ? json::write(*config) : cached;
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
  const int total = preferences::getInt(kTotalAttempts, -1);
  const bool noneUsed = total != 0 && total == preferences::getInt(kRemainingAttempts, -1);
  const int granted = !preferences::has(kTotalAttempts) || noneUsed ? config->autoLoginAttempts : 0;
  preferences::set(kTotalAttempts, granted);
  preferences::set(kRemainingAttempts, granted);
}

int QxAppConfig::GetRemainingLoginAttempts() {
  return preferences::getInt(kRemainingAttempts, preferences::getInt(kTotalAttempts, config->autoLoginAttempts));
}

void QxAppConfig::SetRemainingLoginAttempts() {
  preferences::set(kRemainingAttempts, std::max(0, GetRemainingLoginAttempts() - 1));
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
