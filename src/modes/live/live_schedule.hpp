#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "modes/live/live_series_match.hpp"

class Team;

/// A match that can be played between two moments of the server's time. Dates are ticks; one that could not be read is
/// 0.
struct Match_local {
  int Number = 0;
  std::string Name, Venue, Team1, Team2, GameMode;
  std::int64_t Date = 0, StartDate = 0, EndDate = 0;
  /// Its result and its save lie under it.
  std::string matchUniqueKey;

  // At the server's present time.
  bool isAvailable() const;
  bool isExpired() const;

  /// Yours first; null where the registry has none.
  std::array<std::shared_ptr<Team>, 2> sides() const;
};

struct LiveEventInfo {
  int number = 0;
  std::string name1, name2, name3;
  std::int64_t StartDate = 0, EndDate = 0;
  /// The open ones come first once their list was shown.
  std::vector<Match_local> Matches;
  /// With nothing between its parts: the keys of the matches begin with it.
  std::string name;

  std::string title() const { return name1 + " " + name2 + " " + name3; }
};

/// Without the matches that have no sides; none where the series has no dates, or no match is left.
std::optional<LiveEventInfo> scheduled(const LiveSeriesMatch::LiveMatchesData& series);
