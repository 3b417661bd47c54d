#include <array>

#include "engine/dates.hpp"
#include "engine/json.hpp"
#include "engine/local_server.hpp"
#include "engine/time.hpp"
#include "modes/live/live_series_match.hpp"

// Makes the schedule of the live events from the date, so that it is the same for everybody on one day. The names of
// the series contain the date: a result never shows for a later series.

namespace {

using engine::dates::kTicksPerDay;

struct Side {
  const char* code;
  const char* ground;
};
constexpr std::array<Side, 9> kSides{{{"AUS", "Melbourne"},
                                      {"IND", "Mumbai"},
                                      {"PAK", "Lahore"},
                                      {"ENG", "London"},
                                      {"SAF", "Cape Town"},
                                      {"WIN", "Bridgetown"},
                                      {"NZL", "Wellington"},
                                      {"SLK", "Colombo"},
                                      {"BAN", "Dhaka"}}};
constexpr int kMatches = 3;

std::string written(std::int64_t date) { return engine::dates::format(date, "dd-MM-yyyy h:mm:ss tt"); }

/// A series of matches, one after the other over so many days. Each `round` pairs other sides, until all have met.
LiveSeriesMatch::LiveMatchesData seriesOf(std::string_view mode, std::int64_t start, int days, std::int64_t round) {
  constexpr std::int64_t kCount = kSides.size();
  const std::int64_t home = round % kCount, away = (home + 1 + round / kCount % (kCount - 1)) % kCount;
  const Side &yours = kSides[static_cast<std::size_t>(home)], &theirs = kSides[static_cast<std::size_t>(away)];
  LiveSeriesMatch::LiveMatchesData data{.Name1 = std::string(yours.code) + " v " + theirs.code,
                                        .Name2 = std::string(mode),
                                        .Name3 = engine::dates::format(start, "dd-MM-yyyy"),
                                        .StartDate = written(start),
                                        .EndDate = written(start + days * kTicksPerDay - 1)};
  const std::int64_t length = days * kTicksPerDay / kMatches;
  for (int i = 0; i < kMatches; ++i) {
    const std::int64_t from = start + i * length;
    data.Match.push_back({.Number = i + 1,
                          .Name = "MATCH " + std::to_string(i + 1),
                          .Venue = yours.ground,
                          .Team1 = yours.code,
                          .Team2 = theirs.code,
                          .Date = written(from),
                          .StartDate = written(from),
                          .EndDate = written(from + length),
                          .GameMode = std::string(mode)});
  }
  return data;
}

LiveSeriesMatch::LiveMatchesData seriesOfDay(std::int64_t day) {
  const int weekday = engine::dates::dayOfWeek(day * kTicksPerDay);
  return seriesOf(weekday == 0 || weekday == 6 ? "ODI" : "T20", day * kTicksPerDay, 1, day);
}

LiveSeriesMatch::LiveMatchesData seriesOfWeek(std::int64_t day) {
  const std::int64_t monday = day - (engine::dates::dayOfWeek(day * kTicksPerDay) + 6) % 7;
  return seriesOf("TEST", monday * kTicksPerDay, 7, monday / 7 * 5);
}

engine::http::Reply schedule(const engine::local_server::Request&) {
  const std::int64_t now = engine::time::localTicks(), today = now / kTicksPerDay;
  engine::json::Value reply;
  reply["serverTime"] = written(now);
  reply["isLiveEventFeatureActive"] = "true";
  reply["liveMatchesData"] = engine::json::valueOf(
      std::vector{seriesOfDay(today), seriesOfWeek(today), seriesOfDay(today + 1), seriesOfDay(today - 1)});
  return engine::local_server::answer(reply.write());
}

[[maybe_unused]] const bool servesLiveEvents = (engine::local_server::add("1.3/Getlivematchdata", schedule), true);

}  // namespace
