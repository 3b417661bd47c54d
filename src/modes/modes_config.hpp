#pragma once

#include "core/config.hpp"
#include "modes/tour/custom_tour.hpp"
#include "modes/tournament/tournament_config.hpp"

/// Tournaments, series and levels.
struct ModesConfig : Config<ModesConfig> {
  std::vector<TournamentConfig> allTournamentsConfig;
  TournamentConfig zcplAuction;
  std::vector<CustomSeriesConfig> customSeriesConfig;
  /// Of the levels' own configuration.
  std::string objectiveConfigVersion = "1.2";
  /// Where all levels are played.
  std::string levelStadium = "std_qen";

  FIELDS(allTournamentsConfig, zcplAuction, customSeriesConfig, objectiveConfigVersion, levelStadium)

  ModesConfig();
  void changed() override;
  void fetched(const engine::json::Value& configuration) override;
};
