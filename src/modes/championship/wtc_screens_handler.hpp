#pragma once

#include <vector>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The championship's screens, of which one shows at a time: the choice of a side, the schedule with the standings, and
/// the matches of one series.
class WTCScreensHandler : public engine::Single<WTCScreensHandler> {
 public:
  /// Makes them once for each visit of the menu, whose `wtcScreen` they become.
  static void InstantiatePrefab();

  /// Opens the step that the player has reached.
  void CheckUserProgressForScreens();
  /// Another championship has taken the place of the one that shows, or that is being set up.
  void startAgain();
  void GoToTeamSelectionScreen();
  void SelectTeam(int index);
  /// A new championship first asks whether the player can hold its tickets.
  void GoToSeriesSelectionScreen(bool newSeries);
  void GoToSeriesFormatSettingScreen();
  void GoToMatchSelectionScreen();

  void GoToMainMenuFromWTCTeamSelection();
  void GoBackFromSeriesSchedule();
  void GoBackFromMatchSelectionScreen();

  void ResetWTC();
  void ResetCurrentSeries();
  /// After its last match.
  void tellResult();

 private:
  using Screen = engine::ui::Widget;

  void wake() override;
  void showOnly(Screen& screen);
  void openSchedule();
  static void leaveMode();

  Screen& teamSelectionScreen = widget<Screen>("teamSelection");
  Screen& SeriesSelectionScreen = widget<Screen>("seriesSelection");
  Screen& matchSelectionScreen = widget<Screen>("matchSelection");
  std::vector<engine::ui::Button*> teamButtons = widgets<engine::ui::Button>("team");
  /// It is the player's side once he has confirmed it.
  int chosenTeam = 0;
};
