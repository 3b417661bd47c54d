#include <algorithm>

#include "core/analytics_event_system.hpp"
#include "core/game_utility.hpp"
#include "economy/ad_system.hpp"
#include "match/match.hpp"
#include "match/save_mode.hpp"
#include "match/team.hpp"
#include "shell/load_game_menu.hpp"
#include "shell/menu_ui_manager.hpp"
#include "teams/all_team_data.hpp"

// The way from a button to a match. The plain choice of a match stands in for the screens in between.

void LoadGameMenu::loadQuickMatch() {
  AdSystem::instance->atAdSpot("QuickMatchButton", "");
  AnalyticsEventSystem::TDHomescreen("Quick");
  GameUtility::playButtonSound();
  if (MenuUIManager::instance->ShowNoInternetORGuestProfilePopup("Quick", false)) return;
  teamDataArray = AllTeamData::atd->odiModeTeams;
  SaveMode::currentMatchKey = SaveMode::QuickMatchUniqueKey;
  Match::mmd->gameMode = GameMode::quick;
  Match::mmd->isMultiplayerMatch = false;
  ShowScreen(teamSelectionAnim);
}

void LoadGameMenu::LoadTest() {
  AnalyticsEventSystem::TDHomescreen("TestMatch");
  GameUtility::playButtonSound();
  if (MenuUIManager::instance->ShowNoInternetORGuestProfilePopup("TestMatch", false)) return;
  teamDataArray = AllTeamData::atd->testModeTeams;
  SaveMode::currentMatchKey = SaveMode::TestMatchUniqueKey;
  Match::mmd->gameMode = GameMode::testMatch;
  Match::mmd->isMultiplayerMatch = false;
  ShowScreen(teamSelectionAnim);
}

int LoadGameMenu::getTeamIndex(std::string_view name) const {
  const auto found = std::ranges::find_if(teamDataArray, [&](const auto& team) { return team->teamId == name; });
  return found == teamDataArray.end() ? -1 : static_cast<int>(found - teamDataArray.begin());
}

int LoadGameMenu::GetTestTeamIndex(std::string_view name) const {
  const auto& teams = AllTeamData::atd->testModeTeams;
  for (std::size_t i = teams.size(); i-- > 0;)
    if (teams[i] && teams[i]->teamId == std::string(name) + "_T") return static_cast<int>(i);
  return 0;
}

void LoadGameMenu::ShowTeamSelectorScreen(int /*yourDefIndex*/, int /*oppDefIndex*/, bool /*isLiveEventMode*/) {}
void LoadGameMenu::loadCustomizePlayerScreen() {}
void LoadGameMenu::loadGameSetting(Action /*BackBtn*/, Action NextBtn, Screen* /*CurrentVisibleScreen*/) {
  if (NextBtn) NextBtn();
}
void LoadGameMenu::ShowGameSettingScreen() {}
void LoadGameMenu::loadStadiumSelectScreen() {}
void LoadGameMenu::backToTeamSel() { ShowScreen(teamSelectionAnim); }
void LoadGameMenu::backFromStadiumOrSettingsScreen(bool /*backFromStadium*/) {}
void LoadGameMenu::backToCustomizationScreen() {}
void LoadGameMenu::backToStadium() {}
void LoadGameMenu::loadToMainGame() {}
void LoadGameMenu::loadOverNxt() {}
void LoadGameMenu::loadDiffNxt() {}
void LoadGameMenu::loadGameModeNxt() {}
void LoadGameMenu::setDefaultIndexesAndFlags(int /*index*/) {}
