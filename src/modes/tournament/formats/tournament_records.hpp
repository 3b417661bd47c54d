#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"

namespace Kova::Tournament {

/// One fixture of a tournament. Sides are given by their codes, such as "IND".
struct TournamentSingleMatchData {
  std::string TeamA;
  std::string TeamB;
  /// Empty before the match is decided. Then always one of the two sides, even if `isTied`.
  engine::json::Text WinningTeam;
  /// True if the user's side plays in it.
  bool IsUserMatch = false;
  /// True for the user's next match.
  bool IsMatchActive = false;
  /// True once the match has been opened or simulated.
  bool IsMatchUnlocked = false;
  bool IsMatchCompleted = false;
  /// From 1.
  int MatchNumber = 0;
  /// The stage, such as "GROUP A" or "Semi-Finals". The bracket finds the match's place by it.
  std::string MatchType;
  int RunsScoredTeamA = 0;
  int RunsScoredTeamB = 0;
  int BallsDeliveredTeamA = 0;
  int BallsDeliveredTeamB = 0;
  // Each side's margin: its runs per ball less those of the other side.
  float MatchRunRateTeamA = 0;
  float MatchRunRateTeamB = 0;

  FIELDS(TeamA, TeamB, WinningTeam, IsUserMatch, IsMatchActive, IsMatchUnlocked, IsMatchCompleted, MatchNumber,
         MatchType, RunsScoredTeamA, RunsScoredTeamB, BallsDeliveredTeamA, BallsDeliveredTeamB, MatchRunRateTeamA,
         MatchRunRateTeamB)

  bool isPlayedBy(std::string_view team) const { return TeamA == team || TeamB == team; }
  const std::string& opponentOf(std::string_view team) const { return TeamA == team ? TeamB : TeamA; }
  const std::string& loser() const { return opponentOf(WinningTeam); }
  /// True for a finished group match with equal runs, which gives each side one point. A knock-out match is never tied:
  /// equal runs there are a defeat for the user.
  bool isTied() const;
  /// Sets both `MatchRunRate` fields from runs and balls. A side that faced no ball has a rate of 0.
  void setRunRates();
};

struct TournamentMatches {
  /// In playing order.
  std::vector<TournamentSingleMatchData> MatchesData;
  FIELDS(MatchesData)
};

/// One side's row in the table of a group.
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
  /// `NetRunRate` as it is shown: in runs an over.
  float runsAnOver() const { return 6 * NetRunRate; }

  FIELDS(TeamName, TeamRank, TotalMatches, MatchesWon, MatchesLost, Points, NetRunRate)
  COMPUTED(MatchesTied())
};

/// The table of a group, the best side first.
struct PointsTableData {
  std::vector<PointsTableSingleData> PointsTable;
  FIELDS(PointsTable)
};

}  // namespace Kova::Tournament
