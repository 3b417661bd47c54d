#pragma once

#include "core/config/config.hpp"
#include "modes/tour/custom_tour.hpp"
#include "modes/tournament/tournament_config.hpp"

/// The part of the game's configuration that describes tournaments, the series of a tour, and the level career.
struct ModesConfig : Config<ModesConfig> {
  std::vector<TournamentConfig> allTournamentsConfig;
  TournamentConfig zcplAuction;
  std::vector<CustomSeriesConfig> customSeriesConfig;
  /// Version of the list of levels, which is fetched separately.
  std::string objectiveConfigVersion = "1.2";
  /// Id of the stadium in which all levels are played.
  std::string levelStadium = "std_qen";

  FIELDS(allTournamentsConfig, zcplAuction, customSeriesConfig, objectiveConfigVersion, levelStadium)

  ModesConfig();
  void changed() override;
  void fetched(const engine::json::Value& configuration) override;
};
