#pragma once

#include <cstdint>
#include <string>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "modes/live/live_schedule.hpp"

/// The card of one series in the list of live events.
class LiveModeEventItem : public engine::Component {
 public:
  Button& button = dynamic_cast<Button&>(object);

  void SetData(int index);
  /// Called every minute: brings the card's state and countdown up to date.
  void refresh() { SetData(seriesIndex); }

  /// Both dates in words: "5th MAR - 12th MAR".
  static std::string GetSeriesDuration(std::int64_t startDate, std::int64_t endDate);
  /// A number as an ordinal: "21st".
  static std::string NumberToOrdinal(int number);

 private:
  Text& eventName = widget<Text>("eventName");
  Text& duration = widget<Text>("duration");
  Text& numberOfMatches = widget<Text>("numberOfMatches");
  std::vector<Image*> flags = widgets<Image>("flag");
  Text& status = widget<Text>("status");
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
  Text& matchDate = widget<Text>("matchDate");
  Text& timerText = widget<Text>("timerText");
  engine::Object& countdown = anchor("countdown");
  Text& result = widget<Text>("result");
  Button& deleteBtn = widget<Button>("deleteBtn");
  /// The match is found by its key, since a new schedule may have another match at the same index.
  std::string matchKey_;
};
