#pragma once

#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

class CustomTourDashboard;
class CustomTourMatchSelection;
class CustomTourSeriesSettings;
struct CustomSeries;

/// The screens of the custom tour, of which one shows at a time: what a new tour is made of, its series, and the
/// matches of one of them.
class CustomTourUI : public engine::Single<CustomTourUI> {
 public:
  /// Opens the tour where the player is on it, after a match with what came of the series.
  void loadTourMode(bool calledFromGameScene);
  /// The two sides have been chosen.
  void loadSeriesSettings();
  /// Creates the tour, if the player can hold what it may bring him.
  void goToTourDashBoard();
  void loadMatchSelection();
  void loadmatchSettings();

  void backFromSeriesSettings();
  void backFromDashboard();
  void backFromMatchSelection();
  void backFromMatchSettings();
  void hideCurrentScreen();

  void defeatSeries();
  void resetTour();
  void startNewTour();
  /// How tickets are won, and how many: "x12".
  void ShowTicketCalculationInfoPanel(std::string_view tickets);
  void HideTicketCalculationInfoPanel();

 private:
  using Screen = engine::ui::Widget;

  void showScreen(Screen& screen);
  void showDashboard();
  void EnableDashboard();
  static void tellResult(const CustomSeries& series);

  Screen& seriesSettingsScreen = widget<Screen>("seriesSettings");
  Screen& tourDashboardScreen = widget<Screen>("tourDashboard");
  Screen& matchSelectionScreen = widget<Screen>("matchSelection");
  Screen& ticketInfoPanel = widget<Screen>("ticketInfoPanel");
  engine::ui::Text& infoPanelTickets = widget<engine::ui::Text>("Txt_infoPanelTickets");
  engine::Ref<Screen> currentlyVisibleScreen;
};
