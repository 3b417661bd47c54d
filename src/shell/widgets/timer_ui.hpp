#pragma once

#include <cstdint>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Shows a span of time as days, hours, minutes and seconds, two digits each in a text of its own.
class TimerUI : public engine::Component {
 public:
  /// Ticks. The card mode's energy timer grants a point when its span has run out.
  void refreshBreakTimeUI(std::int64_t remaining, bool energyTimer);
  std::int64_t GetTimeSpan() const { return timeSpan; }

 private:
  using Digits = std::vector<engine::ui::Text*>;

  Digits daysText = widgets<engine::ui::Text>("days");
  Digits hoursText = widgets<engine::ui::Text>("hours");
  Digits minutesText = widgets<engine::ui::Text>("minutes");
  /// May be missing.
  Digits secondsText = widgets<engine::ui::Text>("seconds");
  std::int64_t timeSpan = 0;
};
