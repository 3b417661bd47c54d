#include "modes/levels/level_based_quick_mode_config.hpp"

#include "core/debugging/my_debug.hpp"
#include "core/my_binary.hpp"
#include "core/player/game_profile_manager.hpp"
#include "engine/files.hpp"
#include "engine/preferences.hpp"
#include "modes/levels/level_based_manager.hpp"
#include "modes/levels/level_based_mode_apis_handler.hpp"
#include "modes/modes_config.hpp"

namespace files = engine::files;

namespace {

constexpr const char* kObjectives = "objectives";

}  // namespace

LevelBasedQuickModeConfig::LevelBasedQuickModeConfig() : filePath(files::dataFolder() / "ObjectivesConfig.kova") {
  ReadDataFromFile();
}

void LevelBasedQuickModeConfig::ReadDataFromFile() {
  const auto kept = MyBinary::Load<Objectives>(filePath, kObjectives);
  if (!kept || !kept->isPlayable()) return ReadDataFromTextAsset();
  objective = *kept;
}

void LevelBasedQuickModeConfig::ReadDataFromTextAsset() {
  const auto builtIn = engine::json::read<Objectives>(files::resource("levels.json").value_or(""));
  if (!builtIn || !builtIn->isPlayable()) return MyDebug::logError("Exception in objective config");
  objective = *builtIn;
  keep();
}

void LevelBasedQuickModeConfig::keep() {
  if (!MyBinary::Save(filePath, kObjectives, objective)) return MyDebug::logError("The levels cannot be written");
  engine::preferences::set("currentObjectiveVersion", ModesConfig::get().objectiveConfigVersion);
}

const ObjectiveData* LevelBasedQuickModeConfig::GetCurrentLevelObjective(std::string_view level) const {
  return levelData().find(std::string(level));
}

std::string LevelBasedQuickModeConfig::GetChestId(std::string_view levelName) const {
  const ObjectiveData* level = GetCurrentLevelObjective(levelName);
  return level ? level->chestId : "";
}

void LevelBasedQuickModeConfig::RefreshData(std::string_view version) {
  if (!LevelBasedModeApisHandler::instance) return;
  LevelBasedModeApisHandler::instance->_getObjective(version, [](const auto& fetched, const Status& status) {
    if (!fetched || !status.value) return;
    if (!fetched->isPlayable()) return MyDebug::logError("The levels of the server cannot be played");
    instance->objective = *fetched;
    instance->keep();
  });
}

std::filesystem::path LevelBasedQuickModeConfig::GetTrophiesFilePath(std::string_view userId) {
  return files::dataFolder() / (files::safeName(userId) + "TrophiesData.kova");
}
std::filesystem::path LevelBasedQuickModeConfig::GetTrophiesFilePath() {
  return GetTrophiesFilePath(GameProfileManager::instance->currentUser->userId);
}

bool LevelBasedQuickModeConfig::trophiesDataFileExist() { return MyBinary::Exists(GetTrophiesFilePath()); }

std::optional<LevelAndTrophiesData> LevelBasedQuickModeConfig::trophiesOf(std::string_view userId) {
  return MyBinary::Load<LevelAndTrophiesData>(GetTrophiesFilePath(userId), "trophies");
}

void LevelBasedQuickModeConfig::ReadTrophiesDataFromFile() {
  if (!trophiesDataFileExist()) return;
  LevelBasedManager::instance->trophiesAndLevelData = trophiesOf(GameProfileManager::instance->currentUser->userId);
}
