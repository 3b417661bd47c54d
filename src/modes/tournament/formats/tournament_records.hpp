#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"

namespace Kova::Tournament {

/// A fixture. Sides go by their short names.
struct TournamentSingleMatchData {
  std::string TeamA;
  std::string TeamB;
  /// None before the fixture is settled; then one of the two, also where `isTied`.
  engine::json::Text WinningTeam;
  /// The user's side plays it.
  bool IsUserMatch = false;
  /// The user's next one.
  bool IsMatchActive = false;
  /// It was opened once.
  bool IsMatchUnlocked = false;
  bool IsMatchCompleted = false;
  /// From 1.
  int MatchNumber = 0;
  /// "GROUP A", "Semi-Finals"... The bracket finds a fixture's place by it.
  std::string MatchType;
  int RunsScoredTeamA = 0;
  int RunsScoredTeamB = 0;
  int BallsDeliveredTeamA = 0;
  int BallsDeliveredTeamB = 0;
  // By how many runs a ball each side was the better one.
  float MatchRunRateTeamA = 0;
  float MatchRunRateTeamB = 0;

  FIELDS(TeamA, TeamB, WinningTeam, IsUserMatch, IsMatchActive, IsMatchUnlocked, IsMatchCompleted, MatchNumber,
         MatchType, RunsScoredTeamA, RunsScoredTeamB, BallsDeliveredTeamA, BallsDeliveredTeamB, MatchRunRateTeamA,
         MatchRunRateTeamB)

  bool isPlayedBy(std::string_view team) const { return TeamA == team || TeamB == team; }
  const std::string& opponentOf(std::string_view team) const { return TeamA == team ? TeamB : TeamA; }
  const std::string& loser() const { return opponentOf(WinningTeam); }
  /// Equal runs in a group: one point each. In a knockout match they lose the user his match.
  bool isTied() const;
  /// Sets both margins from the runs and balls. A side that faced no ball has made nothing.
  void setRunRates();
};

struct TournamentMatches {
  /// In playing order.
  std::vector<TournamentSingleMatchData> MatchesData;
  FIELDS(MatchesData)
};

/// A row of a table.
struct PointsTableSingleData {
  std::string TeamName;
  /// From 1.
  int TeamRank = 0;
  int TotalMatches = 0;
  int MatchesWon = 0;
  int MatchesLost = 0;
  int Points = 0;
  /// The sum of the side's margins, in runs a ball.
  float NetRunRate = 0;

  int MatchesTied() const { return TotalMatches - MatchesWon - MatchesLost; }

  FIELDS(TeamName, TeamRank, TotalMatches, MatchesWon, MatchesLost, Points, NetRunRate)
  COMPUTED(MatchesTied())
};

/// The table of a group, the best side first.
struct PointsTableData {
  std::vector<PointsTableSingleData> PointsTable;
  FIELDS(PointsTable)
};

}  // namespace Kova::Tournament
