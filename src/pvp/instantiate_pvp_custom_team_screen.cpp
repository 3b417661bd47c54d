#include "pvp/instantiate_pvp_custom_team_screen.hpp"

#include <set>
#include <utility>

#include "core/analytics_event_system.hpp"
#include "core/game_profile_manager.hpp"
#include "core/game_utility.hpp"
#include "core/gpg_login_manager.hpp"
#include "core/modal_panel.hpp"
#include "core/my_debug.hpp"
#include "core/notification_message.hpp"
#include "pvp/pvp_apis_handler.hpp"
#include "pvp/pvp_manager.hpp"
#include "pvp/squad/custom_team_manager.hpp"
#include "shell/menu_ui_manager.hpp"
#include "shell/sign_in_ui_manager.hpp"

ENGINE_COMPONENT(InstantiatePVPCustomTeamScreen, action(&InstantiatePVPCustomTeamScreen::LoadCustomTeam))

void InstantiatePVPCustomTeamScreen::wake() {
  PvPManager::instance->squadAsked.join(*this, [] { GoToEditSquad(); });
}

void InstantiatePVPCustomTeamScreen::LoadCustomTeam() {
  AnalyticsEventSystem::TDHomescreen("ZC_MyTeam");
  GameUtility::playButtonSound();
  if (mayEnter("KovaCareer")) LoadCustomTeamScreen();
}

void InstantiatePVPCustomTeamScreen::LoadCustomTeamScreen() {
  PvPApisHandler& server = *PvPApisHandler::instance;
  if (server.isCardCollectioninProgress && PvPManager::instance->IsCardCollectionFetched())
    server.cover("Preparing Your Custom Team");
  CustomTeamManager::ensure().open();
  checkEleven();
}

bool InstantiatePVPCustomTeamScreen::mayEnter(std::string_view button) {
  if (MenuUIManager::instance->ShowNoInternetORGuestProfilePopup(button, false)) return false;
  const UserProfile& user = *GameProfileManager::instance->currentUser;
  if (user.IsOrphanUser()) {
    ModalPanel::Instance().Choice(
        "Sign-In using Play Games ID to play in PVP Mode!", "Sign-In to play",
        [] { SignInUIManager::instance->OnClickSiginButton(); }, {}, "Sign-in", "Cancel");
    return false;
  }
  if (!GameUtility::IsInternetAvailable()) {
    NotificationMessage::tell("No Internet. Please Turn on your internet");
    return false;
  }
  const bool isOffline = user.status == ProfileStatus::OFFLINELOGGEDIN || user.status == ProfileStatus::OFFLINEGP;
  if (!isOffline && GPGLoginManager::instance->IsGooglePlayLoggedIn()) return true;
  ModalPanel::Instance().Alert(
      "Could not load the data due to a connectivity issue. Please make sure you are connected to the internet, "
      "relaunch the game and try again.");
  return false;
}

void InstantiatePVPCustomTeamScreen::checkEleven() {
  const PvPManager& cards = *PvPManager::instance;
  if (cards.yourTeam || !cards.gameData.strategy || !cards.IsCardCollectionFetched()) return;
  std::set<std::string_view> seen;
  for (const std::string& keyname : cards.gameData.strategy->team)
    if (!seen.insert(keyname).second) MyDebug::_log("The duplicate player is: " + keyname);
  tellOfUnusableEleven(&GoToEditSquad);
}

void InstantiatePVPCustomTeamScreen::tellOfUnusableEleven(std::function<void()> confirmed) {
  ModalPanel::Instance().Alert(
      "YOUR TEAM HAS DUPLICATE PLAYERS. PLEASE RESET THE TEAM AND CREATE A NEW ONE FROM THE PvP EDIT SQUAD.",
      std::move(confirmed), "OK");
}

void InstantiatePVPCustomTeamScreen::GoToEditSquad() {
  CustomTeamManager& squad = CustomTeamManager::ensure();
  squad.open();
  squad.ActivateScreen(CustomTeamManager::kEditSquad);
  squad.ResertPlayerListForcefully();
}
