#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"

/// The schedule of the live events as its server writes it. All dates are texts that `QXTimer::parseServerTime` reads.
namespace LiveSeriesMatch {

struct Match {
  int Number = 0;
  std::string Name;
  std::string Venue;
  /// Codes of the sides; the first is the player's.
  std::string Team1, Team2;
  std::string Date;
  /// The match can be played between these two.
  std::string StartDate, EndDate;
  /// "T20", "ODI" or "TEST"; anything else is a quick match.
  std::string GameMode;
  FIELDS(Number, Name, Venue, Team1, Team2, Date, StartDate, EndDate, GameMode)
};

struct LiveMatchesData {
  int Number = 0;
  std::string Name1, Name2, Name3;
  std::string StartDate, EndDate;
  std::vector<LiveSeriesMatch::Match> Match;
  FIELDS(Number, Name1, Name2, Name3, StartDate, EndDate, Match)
};

}  // namespace LiveSeriesMatch
