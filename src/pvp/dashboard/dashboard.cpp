#include "pvp/dashboard/dashboard.hpp"

#include <fmt/format.h>

#include "core/game_profile_manager.hpp"
#include "core/game_utility.hpp"
#include "economy/store_ui_handler.hpp"
#include "engine/scene.hpp"
#include "pvp/dashboard/pvp_leader_board_screen.hpp"
#include "pvp/dashboard/pvp_league_manager.hpp"
#include "pvp/dashboard/pvp_referral_bonus_screen.hpp"
#include "pvp/dashboard/pvp_role_based_handler.hpp"
#include "pvp/dashboard/team/team_ui_manager.hpp"
#include "pvp/instantiate_pvp_custom_team_screen.hpp"
#include "pvp/leagues/instantiate_pvp_league_screen.hpp"
#include "pvp/leagues/leagues_and_leader_board_manager.hpp"
#include "pvp/pvp_manager.hpp"
#include "shell/load_game_menu.hpp"

ENGINE_COMPONENT(LoadPvPDashBoardScreen, action(&LoadPvPDashBoardScreen::backToMainMenuBtnClick),
                 action(&LoadPvPDashBoardScreen::GoToCardCollectionScreen),
                 action(&LoadPvPDashBoardScreen::GoToStoreScreen), action(&LoadPvPDashBoardScreen::ShowLeagues),
                 action(&LoadPvPDashBoardScreen::GoToLeaderBoardScreen),
                 action(&LoadPvPDashBoardScreen::GoToReferralBonusScreen),
                 action(&LoadPvPDashBoardScreen::GoToTeamScreen), action(&LoadPvPDashBoardScreen::playNextMatch))

engine::Ref<LoadPvPDashBoardScreen> LoadPvPDashBoardScreen::inst;

void LoadPvPDashBoardScreen::wake() {
  inst = this;
  PvPManager::instance->leaguesChanged.join(*this, [this](bool) { showLeague(); });
  PvPManager::instance->gameDataChanged.join(*this, [this](bool) { showLeague(); });
}

void LoadPvPDashBoardScreen::open() {
  if (!inst) engine::build("card_dashboard", LoadGameMenu::instance->object);
  LoadGameMenu::instance->ShowScreen(inst->object);
}

void LoadPvPDashBoardScreen::enable() {
  showLeague();
  leaguesButton.setStyle(PvPManager::instance->isLeaguePromoted ? "main" : "modeButton");
  PvPReferralBonusScreen::updateReferralBonus();
}

void LoadPvPDashBoardScreen::ShowLeagues() { PvpLeagueManager::open(); }
void LoadPvPDashBoardScreen::GoToLeaderBoardScreen() { PvPleaderBoardScreen::open(); }
void LoadPvPDashBoardScreen::GoToReferralBonusScreen() { PvPReferralBonusScreen::instance->GoToReferralBonusScreen(); }

void LoadPvPDashBoardScreen::UpdateReferralOnDashboard(int referralBonusCount) {
  friendsButton.setShown(referralBonusCount > 0);
  friendsButton.text = fmt::format("Friends ({})", referralBonusCount);
}

void LoadPvPDashBoardScreen::showLeague() {
  const std::string name = PvPManager::instance->GetCurrentLeagueName();
  currentLeague.setShown(!name.empty());
  if (!name.empty()) currentLeague.sprite = "PvP/Leagues/" + name;
  leagueName.text = name;
  stars.text = std::to_string(GameProfileManager::instance->currentUser->stars);
}

void LoadPvPDashBoardScreen::backToMainMenuBtnClick() {
  GameUtility::playButtonSound();
  LoadGameMenu& menu = *LoadGameMenu::instance;
  menu.ShowScreen(menu.mainmenuAnim);
}

void LoadPvPDashBoardScreen::GoToCardCollectionScreen() {
  GameUtility::playButtonSound();
  PvPRoleBasedhandler::open();
}

void LoadPvPDashBoardScreen::GoToStoreScreen() {
  GameUtility::playButtonSound();
  StoreUIHandler::open(ItemType::bagPacks);
}

void LoadPvPDashBoardScreen::GoToTeamScreen() {
  GameUtility::playButtonSound();
  if (InstantiatePVPCustomTeamScreen::mayEnter("KovaCareer")) TeamUIManager::ensure().open();
}

void LoadPvPDashBoardScreen::playNextMatch() {
  GameUtility::playButtonSound();
  if (!InstantiatePVPCustomTeamScreen::mayEnter("PVP")) return;
  LeaguesAndLeaderBoardmManager& home = InstantiatePvpLeagueScreen::InstantiatePrefab();
  home.open();
  if (home.mayStartMatch()) home.StartMatch();
}
