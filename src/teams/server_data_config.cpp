#include "teams/server_data_config.hpp"

#include <algorithm>
#include <functional>
#include <set>

#include "core/debugging/my_debug.hpp"
#include "core/scenes.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "teams/all_player_data.hpp"
#include "teams/all_team_data.hpp"
#include "teams/customize_player_data.hpp"
#include "teams/look/all_model_definations.hpp"
#include "teams/look/model_customization_handler.hpp"

ENGINE_COMPONENT(ServerDataConfigPlayers)
ENGINE_COMPONENT(ServerDataConfigTeams)

namespace {

/// Reads the records of a database. Damaged ones are left out. Empty where the text is no database.
template <class Record>
std::vector<Record> parseRecords(std::string_view text, std::string_view source) {
  std::vector<Record> records;
  const auto database = engine::json::parse(text).value_or(nullptr);
  for (const engine::json::Value& item : database["results"].items()) {
    Record record;
    if (engine::json::readValue(item, record))
      records.push_back(std::move(record));
    else
      engine::logWarning("A damaged record among the " + std::string(source));
  }
  if (records.empty()) engine::logError("A text that is no database of " + std::string(source));
  return records;
}

/// Reads a database from the data folder. Nothing where there is no such file.
std::optional<std::string> storedText(const std::string& path, std::string_view foundMessage) {
  if (!engine::files::exists(path)) return std::nullopt;
  MyDebug::LogColor(foundMessage, "gray");
  return engine::files::read(path).value_or("");
}

std::string builtInText(const std::string& name) {
  return engine::files::resource("data/" + name + ".json").value_or("");
}

/// True where a match is possible: there are two sides with eleven known players each.
bool allowAMatch(const std::vector<PlayerRecord>& players, const std::vector<TeamRecord>& teams) {
  std::set<std::string_view> known, sides;
  for (const PlayerRecord& player : players) known.insert(player.keyname);
  const auto isKnown = [&](const std::string& key) { return !key.empty() && known.contains(key); };
  for (const TeamRecord& team : teams)
    if (!team.shortname.empty() && std::ranges::count_if(team.players, isKnown) >= 11) sides.insert(team.shortname);
  return sides.size() >= 2;
}

/// Checks that the databases of players and teams fit each other, and replaces the one that does not by the built-in
/// one.
void replaceWhatDoesNotFit(std::vector<PlayerRecord>& players, std::vector<TeamRecord>& teams) {
  if (allowAMatch(players, teams)) return;
  engine::logError("The databases of players and teams do not give two sides");
  auto builtInTeams = parseRecords<TeamRecord>(builtInText("TeamsData"), "teams");
  if (!allowAMatch(players, builtInTeams)) players = parseRecords<PlayerRecord>(builtInText("PlayersData"), "players");
  if (!allowAMatch(players, teams)) teams = std::move(builtInTeams);
}

/// Calls `load` while the splash screen is on.
engine::Routine behindSplash(std::function<void()> load) {
  co_await engine::until([] { return engine::sceneName() == scenes::splash; });
  co_await engine::nextFrame();
  load();
}

}  // namespace

void ServerDataConfigPlayers::wake() {
  persistentDataPath = engine::files::dataFolder() / "PlayersData.txt";
  _curVersion = engine::preferences::getInt("JsonVersion");
  run(behindSplash([this] { load(); }));
}

void ServerDataConfigPlayers::load() {
  if (TransactionComplete) return;
  if (const auto text = storedText(persistentDataPath, "PlayerFileExistInPersistentPath"))
    robj_pal.results = parseRecords<PlayerRecord>(*text, "players");
  if (robj_pal.results.empty()) robj_pal.results = parseRecords<PlayerRecord>(builtInText("PlayersData"), "players");
  TransactionComplete = true;
}

void ServerDataConfigTeams::wake() {
  MyDebug::_log("persistent path ", engine::files::dataFolder().string());
  persistentDataPathTeam = engine::files::dataFolder() / "TeamsData.txt";
  onCreateCaptainsMd.join(*AllModelDefinations::amd, &AllModelDefinations::createAllCaptainsMD);
  run(behindSplash([this] { load(); }));
}

void ServerDataConfigTeams::load() {
  if (serverDataLoadingComplete || canInitialise) return;
  if (const auto text = storedText(persistentDataPathTeam, "TeamFileExistInPersistentPath"))
    deserializeFromString(*text);
  if (canInitialise) return;
  teamDataResources = builtInText("TeamsData");
  GetResponseCallback();
  canInitialise = true;  // the game starts even without any side
}

void ServerDataConfigTeams::deserializeFromString(std::string_view str) {
  if (canInitialise) return;
  robj.results = parseRecords<TeamRecord>(str, "teams");
  canInitialise = !robj.results.empty();
}

void ServerDataConfigTeams::update() {
  if (canInitialise && ServerDataConfigPlayers::TransactionComplete) setUp();
}

void ServerDataConfigTeams::setUp() {
  canInitialise = false;
  auto& players = ServerDataConfigPlayers::instance->robj_pal.results;
  replaceWhatDoesNotFit(players, robj.results);
  AllPlayerData::apd->Initialize(players);
  AllTeamData::atd->Initilise(robj.results);
  CustomizePlayerData::cpd->fetchAndUpdateCustomPlayers();
  ModelCustomizationHandler::instance->LoadData();
  onCreateCaptainsMd.raise();
  serverDataLoadingComplete = true;
  setEnabled(false);
  engine::preferences::set("JsonVersion", ServerDataConfigPlayers::_curVersion);
}

void ServerDataConfigTeams::loadNow() {
  if (serverDataLoadingComplete) return;
  ServerDataConfigPlayers::instance->load();
  instance->load();
  instance->setUp();
}
