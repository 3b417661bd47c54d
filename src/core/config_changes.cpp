#include "core/config_changes.hpp"

#include <algorithm>

#include "core/app_config.hpp"
#include "core/match_facts.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"

namespace json = engine::json;

namespace {

/// The mode records: as members of the configuration, and in the mode table.
const struct {
  const char* name;
  std::shared_ptr<GameMode> AppConfig::* member;
  std::shared_ptr<GameMode>& record;
} kModes[] = {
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

template <class Holder, class Value, class Number = Value>
struct Bounds {
  Value Holder::* member;
  Number least, most;
};

// clang-format off
constexpr Bounds<GameMode, std::vector<int>, int> kByOverChoice[] = {
    {&GameMode::allowedOvers,         1, 1000},
    {&GameMode::maxOversPerBowler,    1, 1000},
    {&GameMode::powerPlayOvers,       0, 1000},
    {&GameMode::availableWickets,     1, 10},
    {&GameMode::noOfWicketExtensions, 0, 10},
    {&GameMode::noOfWicketSaves,      0, 1000},
    {&GameMode::noOfForcedNoBall,     0, 1000},
    {&GameMode::noOfPerfectOvers,     0, 1000},
    {&GameMode::drsReviewCount,       0, 1000},
};
constexpr Bounds<AppConfig, int> kCounts[] = {
    {&AppConfig::requestTimeout,             1, 60},
    {&AppConfig::greedyRefreshInterval_GPTL, 1, 3600},
    {&AppConfig::greedyRefreshInterval_GPPM, 1, 3600},
    {&AppConfig::coinRewardMultiplierOnRV,   1, 100},
    {&AppConfig::frameQueueCount,            1, 4},
    {&AppConfig::autoLoginAttempts,          0, 100},
    {&AppConfig::above6GBGS,                 0, 7},
    {&AppConfig::above4GBUpTo6GBGS,          0, 7},
    {&AppConfig::above2GBUpto4GBGS,          0, 7},
    {&AppConfig::upto2GBGS,                  0, 7},
    {&AppConfig::mpMatchmakingTime,          1, 600},
    {&AppConfig::mpReconnectionCount,        0, 20},
    {&AppConfig::mpConnectionAttemptCount,   1, 20},
    {&AppConfig::batchSize,                  1, 1000},
    {&AppConfig::syncTime,                   1, 86'400},
};
constexpr Bounds<AppConfig, double> kSpans[] = {
    {&AppConfig::energyRefillTime,    0, 10'080},
    {&AppConfig::qxconfigRefreshTime, 0, 86'400},  // or one bad configuration would keep all later ones out
};
// clang-format on

StadiumInfo::Records builtInStadiums() {
  return StadiumInfo::initialiAndGetAllStadiums(engine::files::resource("stadiums.json").value_or(""));
}

/// A list by over choice may be short: the match has a fallback for each missing entry.
bool isPlayable(const GameMode& mode) {
  const auto isInBounds = [&](const auto& list) {
    return std::ranges::all_of(mode.*list.member, [&](int value) { return value >= list.least && value <= list.most; });
  };
  const auto isIndex = [](int index, const auto& list) { return index >= 0 && index < std::ssize(list); };
  const auto isKind = [](Mode kind) { return kind >= Mode::CHASETARGET && kind <= Mode::TEST; };
  return std::ranges::all_of(kByOverChoice, isInBounds) && isIndex(mode.defaultOverIndex, mode.allowedOvers) &&
         isIndex(mode.defaultModeIndex, mode.allowedModes) && std::ranges::all_of(mode.allowedModes, isKind) &&
         isKind(mode.mode) && mode.allowedDifficulties.size() >= Difficulty::getModes().size() &&
         !mode.cutsceneConfig.empty();
}

/// A mode is changed whole or not at all, and the match that was set up with it keeps what was chosen for it.
void checkModes(json::Value& changes, const AppConfig& config) {
  for (const auto& mode : kModes) {
    const auto& record = config.*mode.member;
    if (!record || !changes.has(mode.name)) continue;
    json::Value& change = changes[mode.name];
    if (record.get() == MatchFacts::rules())
      for (const char* choice : {"mode", "difficultyD", "bowlingSequence", "cutsceneConfigD"}) change.erase(choice);
    GameMode tried = *record;
    if (json::readValue(change, tried) && isPlayable(tried)) continue;
    engine::logWarning("The configuration of mode '" + std::string(mode.name) + "' is incomplete and was skipped");
    changes.erase(mode.name);
  }
}

void keepWithinBounds(AppConfig& config) {
  const auto hold = [&config](const auto& table) {
    for (const auto& [member, least, most] : table) config.*member = std::clamp(config.*member, least, most);
  };
  hold(kCounts);
  hold(kSpans);
  config.ZCLimageURL.resize(5);
  std::erase_if(config.stadiumConfig, [](const auto& stadium) { return !stadium || stadium->id.empty(); });
  if (config.stadiumConfig.empty()) config.stadiumConfig = builtInStadiums();
  if (config.customSeriesConfig.size() != 3) config.customSeriesConfig = CustomTourManager::getDefaultSeriesConfig();
}

}  // namespace

void ConfigChanges::merge(json::Value changes, AppConfig& config) {
  for (const std::string& key : std::vector(changes.keys()))
    if (const json::Value* change = changes.find(key); change && change->isNull()) changes.erase(key);
  checkModes(changes, config);
  json::readValue(changes, config);
  keepWithinBounds(config);
}

void ConfigChanges::putBuiltInRecords(AppConfig& config) {
  GameMode::Initialise();
  for (const auto& mode : kModes) config.*mode.member = mode.record;
  config.customSeriesConfig = CustomTourManager::getDefaultSeriesConfig();
  config.adConfig = AdConfig::getDefaultAdConfig();
  config.allTournamentsConfig = TournamentHandler::instance->GetTournamentDataFromConfig();
  config.zcplAuction = TournamentHandler::instance->GetAuctionDataFromConfig();
  StadiumInfo::allStadiums.clear();
  config.stadiumConfig = builtInStadiums();
}
