#include "modes/levels/objective_screen_handler.hpp"

#include <fmt/format.h>

#include "core/game_utility.hpp"
#include "modes/levels/level_based_manager.hpp"
#include "modes/levels/level_mode_energy_handler.hpp"
#include "modes/levels/objective_status_controller.hpp"
#include "teams/all_team_data.hpp"
#include "teams/team.hpp"

ENGINE_COMPONENT(ObjectiveScreenHandler, ACTIONS(DisableScreen))

void ObjectiveScreenHandler::wake() { parent.hide(); }

void ObjectiveScreenHandler::EnableScreen() { parent.show(); }

void ObjectiveScreenHandler::DisableScreen() {
  GameUtility::playButtonSound();
  parent.hide();
}

void ObjectiveScreenHandler::ShowSelectedLevelObjective() {
  const LevelBasedManager& levels = *LevelBasedManager::instance;
  const StandardLevelData& level = levels.levelData.objectiveDefinition;
  const AllTeamData& teams = *AllTeamData::atd;
  showSides(*teams.getTeamFromShortName(level.yourTeam), *teams.getTeamFromShortName(level.oppoTeam));
  matchStatusText.text = fmt::format("LEVEL {}", levels.currentLevelNumber);
  currentScore.text = fmt::format("CURRENT SCORE : {}-{}", level.currentScore, level.wicketsLost);
  overRemaining.text = fmt::format("OVERS REMAINING : {}", level.overs);
  objectives().name(levels.runsAsked());
  const auto& progress = levels.trophiesAndLevelData;
  objectives().markBest(progress ? progress->metIn(levels.currentLevelNumber) : 0);
  // On the map, a level that was won before costs a video.
  const bool costsVideo = levels.isCleared(levels.currentLevelNumber) && !GameUtility::IsGameSceneRunning();
  play.icon = engine::ui::Sprite(costsVideo ? "icon/video" : "");
  energyImage.grey = LevelModeEnergyHandler::instance->currentEnergy == 0;
}
