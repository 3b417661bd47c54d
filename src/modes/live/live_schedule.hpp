#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/forward.hpp"
#include "modes/live/live_series_match.hpp"

/// A match that can be played only from `StartDate` to `EndDate`, by the server's time. All dates are in ticks; 0
/// stands for one that could not be read.
struct Match_local {
  int Number = 0;
  std::string Name, Venue, Team1, Team2, GameMode;
  std::int64_t Date = 0, StartDate = 0, EndDate = 0;
  /// The name under which the match's result and save are kept.
  std::string matchUniqueKey;

  // Both by the server's present time.
  bool isAvailable() const;
  bool isExpired() const;

  /// The player's side, then the opponent. Null for a side that the game does not know.
  std::array<std::shared_ptr<Team>, 2> sides() const;
};

/// A series of live matches.
struct LiveEventInfo {
  int number = 0;
  std::string name1, name2, name3;
  std::int64_t StartDate = 0, EndDate = 0;
  /// In the schedule's order, until the series is opened: that sorts the open ones to the front.
  std::vector<Match_local> Matches;
  /// The three names joined without spaces. The keys of the matches begin with it.
  std::string name;

  std::string title() const { return name1 + " " + name2 + " " + name3; }
};

/// Converts a series from the server's form. Leaves out matches with unknown sides; nothing if the series has no dates
/// or no match is left.
std::optional<LiveEventInfo> scheduled(const LiveSeriesMatch::LiveMatchesData& series);
