#pragma once

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/lists.hpp"
#include "modes/championship/wtc_records.hpp"

/// A series of the schedule.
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

/// A side in the standings.
class WTCTeamPoints : public engine::Component {
 public:
  /// `isThrough`: it plays the final, or would as things stand. `mark` says so beside the name, or that it has won.
  void show(const WTCTeam& team, bool isThrough, std::string_view mark);

 private:
  engine::ui::Text& teanName = widget<engine::ui::Text>("teanName");
  engine::ui::Image& teanFlag = widget<engine::ui::Image>("teanFlag");
  engine::ui::Widget& through = widget<engine::ui::Widget>("through");
  /// Rank, series played, won, lost and drawn, matches likewise, points.
  std::vector<engine::ui::Text*> figures = widgets<engine::ui::Text>("figure");
};

/// The schedule, with all series or only the player's, beside the standings.
class WTCSeriesSelectionUI : public engine::Component {
 public:
  void show();

 private:
  void GenerateSeriesList(bool onlyOfUser);
  void GeneratePointsTable();

  engine::ui::Scroll& seriesList = widget<engine::ui::Scroll>("seriesList");
  engine::ui::Widget& standings = widget<engine::ui::Widget>("standings");
  /// The player's series, or all.
  engine::Object& view = anchor("view");
};
