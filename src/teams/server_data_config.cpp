#include "teams/server_data_config.hpp"

#include "core/my_debug.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "shell/splash_scene_script.hpp"
#include "teams/all_player_data.hpp"
#include "teams/all_team_data.hpp"
#include "teams/customize_player_data.hpp"
#include "teams/model_customization_handler.hpp"

ENGINE_COMPONENT(ServerDataConfigPlayers)
ENGINE_COMPONENT(ServerDataConfigTeams)

engine::Ref<ServerDataConfigPlayers> ServerDataConfigPlayers::instance;
engine::Ref<ServerDataConfigTeams> ServerDataConfigTeams::instance;

namespace {

/// The records of a database; those that are damaged are left out. Empty where the text is no database.
template <class Record>
std::vector<Record> parseRecords(std::string_view text, std::string_view source) {
  std::vector<Record> records;
  const auto database = engine::json::parse(text);
  if (!database) return records;
  for (const engine::json::Value& item : (*database)["results"].items()) {
    Record record;
    if (engine::json::readValue(item, record))
      records.push_back(std::move(record));
    else
      engine::logWarning("A record that is none in " + std::string(source));
  }
  return records;
}

/// From "NAME.txt" in the data folder if there is one, else the built-in database.
template <class Record>
std::vector<Record> loadRecords(const std::string& name, std::string_view foundMessage) {
  const auto path = engine::files::dataFolder() / (name + ".txt");
  if (const auto text = engine::files::read(path)) {
    MyDebug::LogColor(foundMessage, "gray");
    if (auto records = parseRecords<Record>(*text, name); !records.empty()) return records;
    engine::logError(name + ".txt is no database: the built-in one is used");
  }
  auto records = parseRecords<Record>(engine::files::resource("data/" + name + ".json").value_or(""), name);
  if (records.empty()) engine::logError("The built-in database " + name + " is missing or damaged");
  return records;
}

engine::Wait splashScene() {
  return engine::until([] { return SplashSceneScript::instance != nullptr; });
}

}  // namespace

void ServerDataConfigPlayers::wake() {
  if (instance) return destroy();
  instance = this;
  object.keepAcrossScenes();
  _curVersion = engine::preferences::getInt("JsonVersion");
  run(loadAtStart());
}

engine::Routine ServerDataConfigPlayers::loadAtStart() {
  co_await splashScene();
  co_await engine::nextFrame();
  load();
}

void ServerDataConfigPlayers::load() {
  if (TransactionComplete) return;
  robj_pal.results = loadRecords<PlayerRecord>("PlayersData", "PlayerFileExistInPersistentPath");
  TransactionComplete = true;
}

void ServerDataConfigTeams::wake() {
  if (instance) return destroy();
  instance = this;
  object.keepAcrossScenes();
  MyDebug::_log("persistent path ", engine::files::dataFolder().string());
  run(loadAtStart());
}

engine::Routine ServerDataConfigTeams::loadAtStart() {
  co_await splashScene();
  co_await engine::nextFrame();
  load();
}

void ServerDataConfigTeams::load() {
  if (serverDataLoadingComplete || canInitialise) return;
  robj.results = loadRecords<TeamRecord>("TeamsData", "TeamFileExistInPersistentPath");
  canInitialise = true;
}

void ServerDataConfigTeams::update() {
  if (canInitialise && ServerDataConfigPlayers::TransactionComplete) setUp();
}

void ServerDataConfigTeams::setUp() {
  canInitialise = false;
  AllPlayerData::apd->Initialize(ServerDataConfigPlayers::instance->robj_pal.results);
  AllTeamData::atd->Initilise(robj.results);
  CustomizePlayerData::cpd->fetchAndUpdateCustomPlayers();
  ModelCustomizationHandler::instance->LoadData();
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
