#include "pvp/squad/card_team_button.hpp"

#include "core/analytics_event_system.hpp"
#include "core/game_utility.hpp"
#include "pvp/pvp_manager.hpp"
#include "pvp/squad/custom_team_manager.hpp"
#include "shell/menu_ui_manager.hpp"

ENGINE_COMPONENT(CardTeamButton, action(&CardTeamButton::LoadCustomTeam))

void CardTeamButton::wake() { PvPManager::instance->squadAsked.join(*this, &CardTeamButton::GoToEditSquad); }

void CardTeamButton::LoadCustomTeam() {
  AnalyticsEventSystem::TDHomescreen("ZC_MyTeam");
  GameUtility::playButtonSound();
  if (!MenuUIManager::instance->ShowNoInternetORGuestProfilePopup("KovaCareer", false))
    CustomTeamManager::ensure().open();
}

void CardTeamButton::GoToEditSquad() {
  CustomTeamManager& squad = CustomTeamManager::ensure();
  squad.open();
  squad.ActivateScreen(CustomTeamManager::kEditSquad);
  squad.ResertPlayerListForcefully();
}
