#pragma once

#include <cstdint>
#include <string>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "modes/live/live_schedule.hpp"

/// A series of the schedule.
class LiveModeEventItem : public engine::Component {
 public:
  engine::ui::Button& button = dynamic_cast<engine::ui::Button&>(object);

  void SetData(int index);
  /// As time goes by.
  void refresh() { SetData(seriesIndex); }

  /// "5th MAR - 12th MAR"
  static std::string GetSeriesDuration(std::int64_t startDate, std::int64_t endDate);
  /// "21st"
  static std::string NumberToOrdinal(int number);

 private:
  engine::ui::Text& eventName = widget<engine::ui::Text>("eventName");
  engine::ui::Text& duration = widget<engine::ui::Text>("duration");
  engine::ui::Text& numberOfMatches = widget<engine::ui::Text>("numberOfMatches");
  std::vector<engine::ui::Image*> flags = widgets<engine::ui::Image>("flag");
  engine::ui::Text& status = widget<engine::ui::Text>("status");
  /// How long until the first match begins.
  engine::Object& unlocks = anchor("unlocks");
  int seriesIndex = 0;
};

/// A match of a series: its card, how long it stays open or closed, and what became of it.
class LiveEventMatchItem : public engine::Component {
 public:
  void UpdateUI(const Match_local& match);
  /// As time goes by.
  void refresh();

 private:
  engine::Object& matchCard = anchor("matchCard");
  engine::ui::Text& matchDate = widget<engine::ui::Text>("matchDate");
  engine::ui::Text& timerText = widget<engine::ui::Text>("timerText");
  engine::Object& countdown = anchor("countdown");
  engine::ui::Text& result = widget<engine::ui::Text>("result");
  engine::ui::Button& deleteBtn = widget<engine::ui::Button>("deleteBtn");
  /// A schedule that comes meanwhile may have other matches at its place.
  std::string matchKey_;
};
