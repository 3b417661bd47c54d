#include "modes/live/live_schedule.hpp"

#include "core/timers/qx_timer.hpp"
#include "modes/live/live_series_data.hpp"
#include "teams/all_team_data.hpp"

namespace {

std::int64_t dateOr0(std::string_view text) { return QXTimer::parseServerTime(text).value_or(0); }

Match_local scheduled(const LiveSeriesMatch::Match& match, const std::string& series) {
  return {.Number = match.Number,
          .Name = match.Name,
          .Venue = match.Venue,
          .Team1 = match.Team1,
          .Team2 = match.Team2,
          .GameMode = match.GameMode,
          .Date = dateOr0(match.Date),
          .StartDate = dateOr0(match.StartDate),
          .EndDate = dateOr0(match.EndDate),
          .matchUniqueKey = series + match.Name};
}

}  // namespace

bool Match_local::isAvailable() const {
  const LiveSeriesData& live = *LiveSeriesData::instance;
  return live.isMatchAvailable(live.getTimeSinceLastRequest(), StartDate, EndDate);
}

bool Match_local::isExpired() const {
  const LiveSeriesData& live = *LiveSeriesData::instance;
  return live.isMatchExpired(live.getTimeSinceLastRequest(), EndDate);
}

std::array<std::shared_ptr<Team>, 2> Match_local::sides() const {
  const AllTeamData& all = *AllTeamData::atd;
  const bool isTest = GameMode == "TEST";
  return {all.sideOf(Team1, isTest), all.sideOf(Team2, isTest)};
}

std::optional<LiveEventInfo> scheduled(const LiveSeriesMatch::LiveMatchesData& series) {
  const auto start = QXTimer::parseServerTime(series.StartDate), end = QXTimer::parseServerTime(series.EndDate);
  if (!start || !end) return std::nullopt;
  LiveEventInfo info{.number = series.Number,
                     .name1 = series.Name1,
                     .name2 = series.Name2,
                     .name3 = series.Name3,
                     .StartDate = *start,
                     .EndDate = *end,
                     .name = series.Name1 + series.Name2 + series.Name3};
  for (const auto& written : series.Match) {
    Match_local match = scheduled(written, info.name);
    const auto [yours, theirs] = match.sides();
    if (yours && theirs && LiveSeriesData::instance->mayUseKey(match.matchUniqueKey))
      info.Matches.push_back(std::move(match));
  }
  if (info.Matches.empty()) return std::nullopt;
  return info;
}
