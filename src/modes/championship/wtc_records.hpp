#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"
#include "match/match_conditions.hpp"
#include "modes/match_series.hpp"
#include "presentation/ground/stadium_info.hpp"

/// Runs and balls of one side in one match.
struct RunRateInfo {
  float runsGiven = 0;
  float runsScored = 0;
  float ballsFaced = 0;
  float ballsDelivered = 0;
  FIELDS(runsGiven, runsScored, ballsFaced, ballsDelivered)

  /// The same match as the other side has it.
  static RunRateInfo getRunRateInfoForOpponent(const RunRateInfo& info) {
    return {info.runsScored, info.runsGiven, info.ballsDelivered, info.ballsFaced};
  }
  /// By the ball, to three digits.
  double netRunRate() const;
};

/// The figures of a side: in the standings, or in one series.
struct WTCTeam {
  std::string teamName;
  int rank = 0;
  int points = 0;
  int played = 0;
  /// Also drawn matches.
  int ties = 0;
  int wins = 0;
  int losses = 0;
  double nrr = 0;
  int seriesPlayed = 0;
  int seriesTies = 0;
  int seriesWins = 0;
  int seriesLosses = 0;
  FIELDS(teamName, rank, points, played, ties, wins, losses, nrr, seriesPlayed, seriesTies, seriesWins, seriesLosses)

  /// Adds all but name and rank.
  void updateAllValues(const WTCTeam& team);
  /// Adds a match.
  void updateAllValues(double nrr, int points, int ties, int wins, int losses);
};

struct WTCSeries;

struct WTCMatch : SeriesMatch {
  /// By the player; of a drawn-up match: by anybody.
  bool isMatchWon = false;
  bool isMatchTie = false;
  bool isMatchDraw = false;
  RunRateInfo rrInfoA, rrInfoB;
  std::string winningTeam;
  FIELDS(isCompleted, isLocked, isActive, isMatchWon, isMatchTie, isMatchDraw, result, rrInfoA, rrInfoB, winningTeam)

  /// None for a side that did not play.
  const RunRateInfo* getNetRunRateInfoForTeam(std::string_view teamName, const WTCSeries& series) const;
};

/// A series as the schedule has it.
struct WTCConfig {
  std::string teamA, teamB, seriesName;
  int seriesIndex = 0;
  int defautlMatchesIndex = 0;
  int defautlOverIndex = 0;
  FIELDS(teamA, teamB, seriesName, seriesIndex, defautlMatchesIndex, defautlOverIndex)
};

/// One series of a championship. `isSeriestWon` means the player's side, and holds for every completed series of others.
struct WTCSeries : MatchSeries<WTCMatch> {
  /// Its place in the schedule.
  int seriesIndex = 0;
  /// The player's side is always the first.
  WTCTeam teamA, teamB;
  std::string winningTeam;
  std::string seriesId;
  WTCConfig config;
  bool isUserSeries = false;
  /// The player has begun it, and it has no result.
  bool isActive = false;
  FIELDS(seriesName, seriesIndex, teamA, teamB, winningTeam, seriesId, matchSetupCompleted, currentMatchIndex,
         totalMatches, matchesWon, matchesTie, matchesDraw, matchesLose, difficulty, mode, oversInMatch, result, config,
         seriesMatches, isUserSeries, isSeriestWon, isSeriestTie, isLocked, isActive, isCompleted, isAbandoned)

  WTCSeries() = default;
  WTCSeries(const WTCConfig& config, int matches);

  bool has(std::string_view team) const { return teamA.teamName == team || teamB.teamName == team; }
  /// Nothing has been played, and nobody has it.
  void startAnew();
};

/// A championship: its schedule, whose last series is the final, and the standings.
struct WTCTour {
  using Series = std::shared_ptr<WTCSeries>;

  std::string tourName, tourId;
  /// The player has begun a series.
  bool isTourActive = false;
  /// He is in the final.
  bool hasUserQualified = false;
  bool isCompleted = false;
  bool isTourWon = false;
  bool isAbandoned = false;
  std::vector<Series> wtcSeries;
  /// What the player has opened last; one of the schedule, or none.
  Series selectedSeries;
  /// "IND"
  std::string userTeam;
  /// By rank.
  std::vector<WTCTeam> wtcTeams;
  StadiumInfo selectedStadiumName;
  PitchType stadiumPitchCondition;
  MatchTime stadiumMatchCondition;
  /// The cloud copy is older.
  bool hasNonSavedData = false;
  FIELDS(tourName, tourId, isTourActive, hasUserQualified, isCompleted, isTourWon, isAbandoned, wtcSeries,
         selectedSeries, userTeam, wtcTeams, selectedStadiumName, stadiumPitchCondition, stadiumMatchCondition,
         hasNonSavedData)

  int completedMatches() const;
  /// What a saved text says can be played, by these sides.
  bool isSound(const std::vector<std::string>& sides) const;
};

struct WTCData {
  WTCTour wtcTour;
  FIELDS(wtcTour)
};
