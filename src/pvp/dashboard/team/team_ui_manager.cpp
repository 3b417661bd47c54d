#include "pvp/dashboard/team/team_ui_manager.hpp"

#include <algorithm>
#include <array>

#include "core/game_profile_manager.hpp"
#include "core/game_utility.hpp"
#include "core/modal_panel.hpp"
#include "core/notification_message.hpp"
#include "core/web_request.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "pvp/dashboard/team/card_list_scroll_view.hpp"
#include "pvp/dashboard/team/order_board.hpp"
#include "pvp/instantiate_pvp_custom_team_screen.hpp"
#include "pvp/pvp_apis_handler.hpp"
#include "pvp/pvp_manager.hpp"
#include "shell/load_game_menu.hpp"
#include "shell/no_internet_handler.hpp"
#include "shell/pvp_loading_screen.hpp"

ENGINE_COMPONENT(TeamUIManager, action(&TeamUIManager::back), action(&TeamUIManager::chooseCaptain),
                 action(&TeamUIManager::showBattingOrder), action(&TeamUIManager::ShowBowlingOrderCard),
                 action(&TeamUIManager::onAddButtonClick), action(&TeamUIManager::teamUpdateCallFromBowlingOrderScreen))

engine::Ref<TeamUIManager> TeamUIManager::instance;

namespace {

namespace preferences = engine::preferences;

/// As they stand on the board.
struct Role {
  std::string_view role;
  const char* title;
};
constexpr std::array<Role, 4> kRoles{{{PvPPlayerRole::Batsman, "Batters"},
                                      {PvPPlayerRole::wicketkeeper, "Keepers"},
                                      {PvPPlayerRole::allRounder, "All-rounders"},
                                      {PvPPlayerRole::Bowler, "Bowlers"}}};

PvPManager& cards() { return *PvPManager::instance; }

/// Of each role: where men are lacking first, and then with the first that has room.
std::array<int, kRoles.size()> freePlaces(const PlayingXI& eleven) {
  using Limits = TeamBuildingCriteria;
  std::array<int, kRoles.size()> free{};
  int left = static_cast<int>(Strategy::kEleven - eleven.team().size());
  for (const auto limit : {&Limits::getRoleLowerLimit, &Limits::getRoleUpperLimit})
    for (std::size_t i = 0; i < kRoles.size(); ++i) {
      const std::string_view role = kRoles.at(i).role;
      const int taken = std::clamp((Limits::config.*limit)(role)-eleven.count(role) - free.at(i), 0, left);
      free.at(i) += taken;
      left -= taken;
    }
  return free;
}

}  // namespace

TeamUIManager& TeamUIManager::ensure() {
  if (!instance) engine::build("team_builder", LoadGameMenu::instance->object);
  return *instance;
}

void TeamUIManager::start() {
  const auto places = _PlayerScreen.allBelow<CardUI>();
  for (std::size_t i = 0; i < places.size(); ++i)
    places[i]->pressed.join(*this, [this, i] { EnablePlayerSelectionListPanel(placeRoles.at(i)); });
  for (CardUI* card : _CaptainSelectionPanel.allBelow<CardUI>())
    card->pressed.join(*this, [this, card] {
      GameUtility::playButtonSound();
      draft.captain = card->keyName();
      refreshCaptain();
    });
}

// The panels.

void TeamUIManager::open() {
  if (!cards().yourTeam || !PvPManager::IsTeamSetupDone())
    return InstantiatePVPCustomTeamScreen::LoadCustomTeamScreen();
  LoadGameMenu& menu = *LoadGameMenu::instance;
  openedFrom = menu.currentlyVisible;
  draft = TeamDraft(*cards().gameData.strategy);
  menu.ShowScreen(object);
  show(_PlayerScreen);
}

void TeamUIManager::goTo(const Widget& panel) {
  GameUtility::playButtonSound();
  show(panel);
}

void TeamUIManager::show(const Widget& panel) {
  const std::pair<Widget*, const char*> panels[]{{&_PlayerScreen, "Your eleven"},
                                                 {&_PlayerSelectionListPanel, ""},
                                                 {&_CaptainSelectionPanel, "Captain"},
                                                 {&_BattingOrderBoardPanel, "Batting order"},
                                                 {&_BowlingOrderBoardPanel, "Bowling order"}};
  DisableWarnningPopup();
  for (const auto& [each, name] : panels) {
    each->setShown(each == &panel);
    if (each == &panel) title.text = name;
  }
  if (&panel == &_PlayerScreen) refreshEleven();
  if (&panel == &_CaptainSelectionPanel) refreshCaptain();
  if (&panel == &_BattingOrderBoardPanel) panel.component<BattingOrder>().show(draft);
  if (&panel == &_BowlingOrderBoardPanel) panel.component<BowlingOrder>().show(draft);
}

void TeamUIManager::refreshEleven() {
  const PlayingXI eleven = draft.eleven();
  const auto free = freePlaces(eleven);
  std::vector<std::string> men;
  placeRoles.clear();
  for (std::size_t i = 0; i < kRoles.size(); ++i) {
    const std::string_view role = kRoles.at(i).role;
    roleCounts.at(i)->text = roleCounter(eleven, role);
    for (const std::string& keyname : draft.team)
      if (PvPManager::GetCurrentPlayerType(keyname) == role) men.push_back(keyname);
    men.resize(men.size() + static_cast<std::size_t>(free.at(i)));
    placeRoles.resize(men.size(), std::string(role));
  }
  const auto places = _PlayerScreen.allBelow<CardUI>();
  men.resize(places.size());
  placeRoles.resize(places.size(), std::string(kRoles.back().role));
  for (std::size_t i = 0; i < places.size(); ++i) places[i]->show(men[i], men[i] == draft.captain && !men[i].empty());
  orderButton.interactable = captainButton.interactable = eleven.isFull();
}

void TeamUIManager::EnableWarnningPopup() {
  const auto men = menOf(draft.eleven());
  for (std::size_t i = 0; i < kRoles.size(); ++i)
    warnings.at(i)->setShown(!minMaxCriteria::isRoleOK(men, kRoles.at(i).role));
}
void TeamUIManager::DisableWarnningPopup() {
  for (Widget* warning : warnings) warning->hide();
}

void TeamUIManager::refreshCaptain() {
  const auto places = _CaptainSelectionPanel.allBelow<CardUI>();
  for (std::size_t i = 0; i < places.size() && i < draft.team.size(); ++i) {
    places[i]->show(draft.team[i], draft.team[i] == draft.captain);
    places[i]->highLighter.setShown(draft.team[i] == draft.captain);
  }
}

void TeamUIManager::EnablePlayerSelectionListPanel(std::string_view role) {
  goTo(_PlayerSelectionListPanel);
  title.text = std::ranges::find(kRoles, role, &Role::role)->title;
  _PlayerSelectionListPanel.component<CardListScrollView>().createCardView(role, draft.eleven());
}

void TeamUIManager::onAddButtonClick() {
  draft.take(_PlayerSelectionListPanel.component<CardListScrollView>().eleven());
  goTo(_PlayerScreen);
  EnableWarnningPopup();
}

void TeamUIManager::back() {
  if (_PlayerScreen.isShown()) return onBackFromPlayerScreen();
  goTo(_BowlingOrderBoardPanel.isShown() ? _BattingOrderBoardPanel : _PlayerScreen);
}

void TeamUIManager::onBackFromPlayerScreen() {
  GameUtility::playButtonSound();
  ModalPanel::Instance().Choice(
      "QUITTING WILL DISCARD ALL CHANGES", "QUIT TEAM SELECTION", [this] { HideAllPlayerScreen(); }, {}, "QUIT",
      "CANCEL");
}

void TeamUIManager::HideAllPlayerScreen() {
  PvpLoadingScreen::instance->Hide();
  if (!object.isActive()) return;  // he is elsewhere by now
  LoadGameMenu& menu = *LoadGameMenu::instance;
  menu.ShowScreen(openedFrom ? *openedFrom : menu.mainmenuAnim);
}

// Saving.

void TeamUIManager::teamUpdateCallFromBowlingOrderScreen() {
  GameUtility::playButtonSound();
  if (const auto broken = draft.eleven().brokenRule()) {
    ModalPanel::Instance().Alert(broken->title, broken->text, [this] {
      if (draft.captain.empty()) show(_CaptainSelectionPanel);
    });
    return;
  }
  NoInternetHandler::NoInternetHandlerChoice(
      [this] { teamupdateCall(); }, [this] { teamUpdateCallFromBowlingOrderScreen(); },
      [this] { HideAllPlayerScreen(); }, WebRequestConstants::no_internet_heading,
      WebRequestConstants::no_internet_message);
}

void TeamUIManager::teamupdateCall() {
  PvpLoadingScreen::instance->Show();  // a second try has none yet
  const auto take = [this](const auto& saved, const Status&) {
    if (saved) {
      cards().takeSavedEleven(*saved);
      run(teamUpdateNotification(), engine::WhenHidden::goesOn);
      FTUE();
      return;
    }
    PvpLoadingScreen::instance->Hide();
    NoInternetHandler::NoResponseHandler([this] { teamupdateCall(); }, [this] { HideAllPlayerScreen(); },
                                         "SERVER RESPONSE ERROR",
                                         "OOPS! AN UNEXPECTED ERROR OCCURRED. PLEASE TRY AGAIN LATER!");
  };
  const UserProfile& user = *GameProfileManager::instance->currentUser;
  run(PvPApisHandler::instance->updateTeam(draft.strategy(), user.userId, user.accessToken, take),
      engine::WhenHidden::goesOn);
}

engine::Routine TeamUIManager::teamUpdateNotification() {
  NotificationMessage::tell("YOU HAVE SUCCESSFULLY CREATED YOUR DREAM TEAM!");
  co_await engine::realSeconds(1);
  HideAllPlayerScreen();
}

void TeamUIManager::FTUE() {
  if (!cards().gameData.strategy->isWhole() || preferences::getText("IsTeamCreatedFTUE") != "false") return;
  const preferences::Together together;
  preferences::set("IsTeamCreatedFTUE", "true");
  preferences::set("IsMatchmakingdFTUE", "false");
}
