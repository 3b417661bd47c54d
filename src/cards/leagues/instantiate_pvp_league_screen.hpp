#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

class LeaguesAndLeaderBoardmManager;

/// The main menu's way to the home of the card mode.
class InstantiatePvpLeagueScreen : public engine::Component {
 public:
  /// Runs when the menu's button is pressed. A player who has no eleven yet makes one first.
  void GoToLeaderBoardAndLeaguesScreen();
  /// The home screen, made at first use.
  static LeaguesAndLeaderBoardmManager& InstantiatePrefab();

 private:
  void wake() override;
  void showLeague();

  Text& currentLeagueName = widget<Text>("currentLeagueName");
};
