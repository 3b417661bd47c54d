#include "modes/live/live_event_items.hpp"

#include <algorithm>

#include "engine/at.hpp"
#include "engine/dates.hpp"
#include "engine/text.hpp"
#include "match/saves/save_mode.hpp"
#include "modes/live/live_events_ui.hpp"
#include "modes/live/live_series_data.hpp"
#include "modes/match_card.hpp"
#include "shell/widgets/timer_ui.hpp"

using engine::dates::format;

ENGINE_COMPONENT(LiveModeEventItem)
ENGINE_COMPONENT(LiveEventMatchItem)

namespace {

std::string dayOf(std::int64_t date) { return LiveModeEventItem::NumberToOrdinal(engine::dates::date(date).day); }
std::string dayAndMonth(std::int64_t date) { return dayOf(date) + " " + engine::text::upper(format(date, "MMM")); }

void showTimeOf(engine::Object& row, const Match_local& match) {
  const std::int64_t now = LiveSeriesData::instance->getTimeSinceLastRequest();
  row.getBelow<TimerUI>()->refreshBreakTimeUI(match.isExpired() ? 0 : LiveSeriesData::getEndsInTimeMatch(now, match),
                                              false);
}

}  // namespace

std::string LiveModeEventItem::NumberToOrdinal(int number) {
  const std::string digits = std::to_string(number);
  if (number < 0) return digits;
  if (number % 100 >= 11 && number % 100 <= 13) return digits + "th";
  const int last = number % 10;
  return digits + (last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th");
}

std::string LiveModeEventItem::GetSeriesDuration(std::int64_t startDate, std::int64_t endDate) {
  return dayAndMonth(startDate) + " - " + dayAndMonth(endDate);
}

void LiveModeEventItem::SetData(int index) {
  seriesIndex = index;
  const auto& all = LiveSeriesData::instance->allLiveEventInfo;
  if (static_cast<std::size_t>(index) >= all.size()) return;
  const LiveEventInfo& series = engine::at(all, index);
  const auto& matches = series.Matches;
  const bool isOpen = std::ranges::any_of(matches, &Match_local::isAvailable);
  const bool isOver = std::ranges::all_of(matches, &Match_local::isExpired);
  const auto count = [&](const char* mode) {
    return std::to_string(std::ranges::count(matches, mode, &Match_local::GameMode));
  };
  eventName.text = series.title();
  duration.text = GetSeriesDuration(series.StartDate, series.EndDate);
  numberOfMatches.text = "TEST: " + count("TEST") + ", ONE-DAY: " + count("ODI") + ", T20: " + count("T20");
  numberOfMatches.setShown(isOpen || isOver);
  flags.at(0)->sprite = flagOf(matches.front().Team1);
  flags.at(1)->sprite = flagOf(matches.front().Team2);
  status.text = isOpen ? "PLAY" : isOver ? "EXPIRED" : "LOCKED";
  status.setStyle(isOpen ? "stateOpen" : "stateLocked");
  button.selected = isOpen;
  unlocks.setShown(!isOpen && !isOver);
  if (unlocks.isShown()) showTimeOf(unlocks, *std::ranges::find_if_not(matches, &Match_local::isExpired));
}

void LiveEventMatchItem::UpdateUI(const Match_local& match) {
  matchKey_ = match.matchUniqueKey;
  matchDate.text = dayOf(match.Date) + format(match.Date, " MMM yyyy");
  const std::string last = LiveSeriesData::resultOf(match);
  result.text = last;
  result.setShown(!last.empty());
  matchCard.component<MatchCard>().button.pressed.join(*this,
                                                       [this] { LiveEventsUI::instance->OnClickPlay(matchKey_); });
  deleteBtn.pressed.join(*this, [this] { LiveEventsUI::instance->OnClickdeleteMatch(matchKey_); });
  refresh();
}

void LiveEventMatchItem::refresh() {
  const Match_local* const match = LiveSeriesData::instance->findMatch(matchKey_);
  if (!match) return;
  using enum MatchCard::State;
  const bool isOpen = match->isAvailable(), isOver = match->isExpired();
  const bool isKept = isOpen && SaveMode::hasSavedMatch(matchKey_);
  const MatchCard::State state = isKept ? Resumable : isOpen ? Playable : Locked;
  matchCard.component<MatchCard>().showMatch(match->Name, match->Team1, match->Team2, state, isOver ? "EXPIRED" : "");
  timerText.text = isOver ? "" : isOpen ? "ENDS IN:" : "UNLOCKS IN:";
  countdown.setShown(!isOver);
  showTimeOf(countdown, *match);
  deleteBtn.setShown(isKept);
}
