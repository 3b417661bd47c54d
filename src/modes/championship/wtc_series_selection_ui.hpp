#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/lists.hpp"
#include "modes/championship/wtc_records.hpp"

/// The card of one series in the schedule.
class WTCSeriesUI : public engine::Component {
 public:
  void show(const WTCTour::Series& series);
  void SelectSeries();

 private:
  Image& teamAFlag = widget<Image>("teamAFlag");
  Image& teamBFlag = widget<Image>("teamBFlag");
  Text& teamAText = widget<Text>("teamAText");
  Text& teamBText = widget<Text>("teamBText");
  Text& vsText = widget<Text>("vsText");
  Text& seriesStatusText = widget<Text>("seriesStatusText");
  Button& playButton = widget<Button>("playButton");
  Widget& Lock = widget<Widget>("lock");
  WTCTour::Series series_;
};

/// One side's row in the standings.
class WTCTeamPoints : public engine::Component {
 public:
  /// `isThrough`: the side plays the final, or would if the league ended now. `mark` stands beside the name: "(Q)" or
  /// "(W)".
  void show(const WTCTeam& team, bool isThrough, std::string_view mark);

 private:
  Text& teanName = widget<Text>("teanName");
  Image& teanFlag = widget<Image>("teanFlag");
  Widget& through = widget<Widget>("through");
  /// The columns: rank; series played, won, lost and drawn; matches played, won, lost and drawn; points.
  std::vector<Text*> figures = widgets<Text>("figure");
};

/// The championship's main screen: the schedule, with all series or only the player's, beside the standings.
class WTCSeriesSelectionUI : public engine::Component {
 public:
  void show();

 private:
  void GenerateSeriesList(bool onlyOfUser);
  void GeneratePointsTable();

  Scroll& seriesList = widget<Scroll>("seriesList");
  Widget& standings = widget<Widget>("standings");
  /// The switch between the player's series and all series.
  engine::Object& view = anchor("view");
};
