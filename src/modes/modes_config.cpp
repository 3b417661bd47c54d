#include "modes/modes_config.hpp"

#include "modes/levels/level_based_quick_mode_config.hpp"
#include "modes/tour/custom_tour_manager.hpp"
#include "modes/tournament/tournament_handler.hpp"

CONFIG(ModesConfig)

ModesConfig::ModesConfig()
    : allTournamentsConfig(TournamentHandler::instance->GetTournamentDataFromConfig()),
      zcplAuction(TournamentHandler::instance->GetAuctionDataFromConfig()),
      customSeriesConfig(CustomTourManager::getDefaultSeriesConfig()) {}

void ModesConfig::changed() {
  std::erase_if(allTournamentsConfig, [](const TournamentConfig& tournament) { return !tournament.isPlayable(); });
  TournamentHandler::instance->allTournamentsConfig = allTournamentsConfig;
  TournamentHandler::instance->SetupAllTournamentsConfig();
  if (!zcplAuction.isPlayable()) zcplAuction = TournamentHandler::instance->GetAuctionDataFromConfig();
  if (customSeriesConfig.size() != 3) customSeriesConfig = CustomTourManager::getDefaultSeriesConfig();
}

void ModesConfig::fetched(const engine::json::Value& configuration) {
  const std::string version = configuration["objectiveConfigVersion"].asText();
  if (!version.empty() && version != LevelBasedQuickModeConfig::instance->GetCurrentConfigVersion())
    LevelBasedQuickModeConfig::instance->RefreshData(version);
}
