#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/global.hpp"
#include "modes/levels/level_records.hpp"

/// Owns the list of levels: the one last fetched from the server, or the one that comes with the game.
class LevelBasedQuickModeConfig {
 public:
  static inline engine::Global<LevelBasedQuickModeConfig> instance;

  LevelBasedQuickModeConfig();

  const Objectives& GetObjectivesData() const { return objective; }
  const std::string& GetCurrentConfigVersion() const { return objective.configVersion; }
  const auto& levelData() const { return objective.Objective; }
  int levelCount() const { return static_cast<int>(levelData().size()); }
  /// The level of this name, such as "level12"; null if there is none.
  const ObjectiveData* GetCurrentLevelObjective(std::string_view level) const;
  std::string GetChestId(std::string_view levelName) const;
  void RefreshData(std::string_view version);

  // The current player's trophies, which a file on this device keeps.
  static std::filesystem::path GetTrophiesFilePath();
  static std::filesystem::path GetTrophiesFilePath(std::string_view userId);
  static bool trophiesDataFileExist();
  static void ReadTrophiesDataFromFile();
  /// The trophies of any player of this device; nothing if there is no file for them.
  static std::optional<LevelAndTrophiesData> trophiesOf(std::string_view userId);

 private:
  void ReadDataFromFile();
  void ReadDataFromTextAsset();
  void keep();

  Objectives objective;
  std::filesystem::path filePath;
};
