#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/global.hpp"
#include "modes/levels/level_records.hpp"

/// Owner of the levels: those that were fetched last, or the game's own.
class LevelBasedQuickModeConfig {
 public:
  static inline engine::Global<LevelBasedQuickModeConfig> instance;

  LevelBasedQuickModeConfig();

  const Objectives& GetObjectivesData() const { return objective; }
  const std::string& GetCurrentConfigVersion() const { return objective.configVersion; }
  const auto& levelData() const { return objective.Objective; }
  int levelCount() const { return static_cast<int>(levelData().size()); }
  /// Null where there is no such level.
  const ObjectiveData* GetCurrentLevelObjective(std::string_view level) const;
  std::string GetChestId(std::string_view levelName) const;
  void RefreshData(std::string_view version);

  // The trophies of the current player.
  static std::filesystem::path GetTrophiesFilePath();
  static std::filesystem::path GetTrophiesFilePath(std::string_view userId);
  static bool trophiesDataFileExist();
  static void ReadTrophiesDataFromFile();
  /// Those of any player of this device.
  static std::optional<LevelAndTrophiesData> trophiesOf(std::string_view userId);

 private:
  void ReadDataFromFile();
  void ReadDataFromTextAsset();
  void keep();

  Objectives objective;
  std::filesystem::path filePath;
};
