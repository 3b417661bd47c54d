#pragma once

#include <string>
#include <vector>

#include "engine/ui/lists.hpp"
#include "modes/tournament/tournament_ui_handler.hpp"
#include "shell/widgets/horizontal_buttons_layout.hpp"

/// The settings of a new tournament: the user's side, and the overs, difficulty and weather of its matches.
class TournamentTeamScreen : public TournamentScreen {
 public:
  void Initialize() override;
  void goBack() override;
  void OnNextButton();
  void OnItemSelection(int position);
  // For the arrows beside the sides.
  void nextTeam() { OnItemSelection(selectedID + 1); }
  void previousTeam() { OnItemSelection(selectedID - 1); }

 private:
  void CreateTeamList();
  void SelectOversFunction(int position);
  void SelectDifficultyFunction(int position) const;
  void SelectedRainChances(int position) const;
  void updateRain();

  std::vector<std::string> UITeams;
  int selectedID = -1;

  engine::ui::Text& header = widget<engine::ui::Text>("title");
  engine::ui::Scroll& teamListContent = widget<engine::ui::Scroll>("sides");
  std::vector<engine::ui::Widget*> arrowsAndSelectionUI = widgets<engine::ui::Widget>("arrow");
  engine::Object& overLayout = anchor("overs");
  engine::ui::Text& oversNote = widget<engine::ui::Text>("oversNote");
  engine::Object& difficultyLayout = anchor("difficulty");
  engine::Object& rainChancesLayout = anchor("rain");
  engine::ui::Widget& rainButtonsView = widget<engine::ui::Widget>("rainRow");
};
