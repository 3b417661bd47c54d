#pragma once

#include <string>
#include <vector>

#include "engine/single.hpp"
#include "engine/ui/lists.hpp"
#include "shell/widgets/widgets_below.hpp"

class LiveEventMatchItem;
struct LiveEventInfo;

/// The live events: the series that are scheduled, or the matches of one.
class LiveEventsUI : public engine::Single<LiveEventsUI> {
 public:
  /// Builds the cards of the series anew.
  void GenerateEvents();
  /// Opens the matches of a series.
  void BackFromGame(int seriesIndex);
  /// To the series.
  void BackFromMatchesPanel();
  void BackToMenu();
  void OnClickNoDataFound();

  void OnClickPlay(const std::string& matchKey);
  void OnClickdeleteMatch(const std::string& matchKey);

  /// A minute has passed, or the schedule is gone.
  void refresh();
  /// Cards and rows belong to an older one.
  void scheduleChanged();

 private:
  void enable() override;
  void RefreshUI(int series);
  LiveEventInfo* activeSeries() const;

  engine::ui::Widget& eventSeriesPanel = widget<engine::ui::Widget>("eventSeriesPanel");
  engine::ui::Widget& matchesPanel = widget<engine::ui::Widget>("matchesPanel");
  engine::ui::Widget& EventDataScreen = widget<engine::ui::Widget>("EventDataScreen");
  engine::ui::Scroll& eventsScroll = widget<engine::ui::Scroll>("eventsScroll");
  engine::ui::Scroll& matchesScroll = widget<engine::ui::Scroll>("matchesScroll");
  engine::ui::Text& eventName = widgetBelow<engine::ui::Text>(matchesPanel, "title");
  int currentActiveSeries = 0;
};
