#pragma once

#include "engine/ui/lists.hpp"
#include "modes/tournament/tournament_ui_handler.hpp"

/// The main screen of a tournament in play: fixtures on one page, tables or the knock-out bracket on the other.
class MatchSelectionScreen : public TournamentScreen {
 public:
  void Initialize() override;
  void goBack() override;
  void ToggleMyMatchesButton();
  void ToggleSimulate();
  void OnResetButton();

 private:
  void wake() override;

  void listMatches();
  void showSimulate();
  void UpdateTitleText();
  void ShowPointsTable();
  void ShowStageDisplay();

  Text& screenTitle = widget<Text>("title");
  Scroll& container = widget<Scroll>("fixtures");
  Button& myMatchesButton = widget<Button>("myMatches");
  Button& resetButton = widget<Button>("reset");
  Button& simulateButton = widget<Button>("simulate");
  Widget& pointsTablePanel = widget<Widget>("pointsTablePanel");
  engine::Object& pointsPoolHolder = anchor("pools");
  engine::Object& stageDisplayHolder = anchor("stageDisplay");
  bool onlyMine = false;
};
