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

  Text& header = widget<Text>("title");
  Scroll& teamListContent = widget<Scroll>("sides");
  std::vector<Widget*> arrowsAndSelectionUI = widgets<Widget>("arrow");
  engine::Object& overLayout = anchor("overs");
  Text& oversNote = widget<Text>("oversNote");
  engine::Object& difficultyLayout = anchor("difficulty");
  engine::Object& rainChancesLayout = anchor("rain");
  Widget& rainButtonsView = widget<Widget>("rainRow");
};
