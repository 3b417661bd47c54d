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

  engine::ui::Text& screenTitle = widget<engine::ui::Text>("title");
  engine::ui::Scroll& container = widget<engine::ui::Scroll>("fixtures");
  engine::ui::Button& myMatchesButton = widget<engine::ui::Button>("myMatches");
  engine::ui::Button& resetButton = widget<engine::ui::Button>("reset");
  engine::ui::Button& simulateButton = widget<engine::ui::Button>("simulate");
  engine::ui::Widget& pointsTablePanel = widget<engine::ui::Widget>("pointsTablePanel");
  engine::Object& pointsPoolHolder = anchor("pools");
  engine::Object& stageDisplayHolder = anchor("stageDisplay");
  bool onlyMine = false;
};
