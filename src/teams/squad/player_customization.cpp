#include "teams/squad/player_customization.hpp"

#include "shell/load_game_menu.hpp"

void PlayerCustomization::Show(bool fromTournament, bool fromTour, Action action) {
  calledFromTournamentMode = fromTournament;
  calledFromCustomTour = fromTour;
  loadGameAction = std::move(action);
  openedFrom = LoadGameMenu::instance->currentlyVisible;
  OnNext();
}

void PlayerCustomization::ShowAgain() {
  LoadGameMenu::instance->currentlyVisible = openedFrom;
  if (openedFrom) openedFrom->show();
}

void PlayerCustomization::OnNext() {
  LoadGameMenu& menu = *LoadGameMenu::instance;
  if (!loadGameAction) return menu.loadGameSetting();
  menu.SetActionToPlayMatch(loadGameAction);
  menu.ShowGameSettingScreen();
}
