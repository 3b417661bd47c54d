#pragma once

#include <cstdint>
#include <string>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "modes/live/live_schedule.hpp"

/// The card of one series in the list of live events.
class LiveModeEventItem : public engine::Component {
 public:
  engine::ui::Button& button = dynamic_cast<engine::ui::Button&>(object);

  void SetData(int index);
  /// Called every minute: brings the card's state and countdown up to date.
  void refresh() { SetData(seriesIndex); }

  /// Both dates in words: "5th MAR - 12th MAR".
  static std::string GetSeriesDuration(std::int64_t startDate, std::int64_t endDate);
  /// A number as an ordinal: "21st".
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

/// The row of one match in a series: its card, the time until it opens or closes, and its result.
class LiveEventMatchItem : public engine::Component {
 public:
  void UpdateUI(const Match_local& match);
  /// Called every minute: brings the row's state and countdown up to date.
  void refresh();

 private:
  engine::Object& matchCard = anchor("matchCard");
  engine::ui::Text& matchDate = widget<engine::ui::Text>("matchDate");
  engine::ui::Text& timerText = widget<engine::ui::Text>("timerText");
  engine::Object& countdown = anchor("countdown");
  engine::ui::Text& result = widget<engine::ui::Text>("result");
  engine::ui::Button& deleteBtn = widget<engine::ui::Button>("deleteBtn");
  /// The match is found by its key, since a new schedule may have another match at the same index.
  std::string matchKey_;
};
