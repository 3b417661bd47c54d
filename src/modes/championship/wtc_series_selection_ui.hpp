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
  engine::ui::Image& teamAFlag = widget<engine::ui::Image>("teamAFlag");
  engine::ui::Image& teamBFlag = widget<engine::ui::Image>("teamBFlag");
  engine::ui::Text& teamAText = widget<engine::ui::Text>("teamAText");
  engine::ui::Text& teamBText = widget<engine::ui::Text>("teamBText");
  engine::ui::Text& vsText = widget<engine::ui::Text>("vsText");
  engine::ui::Text& seriesStatusText = widget<engine::ui::Text>("seriesStatusText");
  engine::ui::Button& playButton = widget<engine::ui::Button>("playButton");
  engine::ui::Widget& Lock = widget<engine::ui::Widget>("lock");
  WTCTour::Series series_;
};

/// One side's row in the standings.
class WTCTeamPoints : public engine::Component {
 public:
  /// `isThrough`: the side plays the final, or would if the league ended now. `mark` stands beside the name: "(Q)" or
  /// "(W)".
  void show(const WTCTeam& team, bool isThrough, std::string_view mark);

 private:
  engine::ui::Text& teanName = widget<engine::ui::Text>("teanName");
  engine::ui::Image& teanFlag = widget<engine::ui::Image>("teanFlag");
  engine::ui::Widget& through = widget<engine::ui::Widget>("through");
  /// The columns: rank; series played, won, lost and drawn; matches played, won, lost and drawn; points.
  std::vector<engine::ui::Text*> figures = widgets<engine::ui::Text>("figure");
};

/// The championship's main screen: the schedule, with all series or only the player's, beside the standings.
class WTCSeriesSelectionUI : public engine::Component {
 public:
  void show();

 private:
  void GenerateSeriesList(bool onlyOfUser);
  void GeneratePointsTable();

  engine::ui::Scroll& seriesList = widget<engine::ui::Scroll>("seriesList");
  engine::ui::Widget& standings = widget<engine::ui::Widget>("standings");
  /// The switch between the player's series and all series.
  engine::Object& view = anchor("view");
};
