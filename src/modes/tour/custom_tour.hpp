#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"
#include "match/match_conditions.hpp"
#include "modes/match_series.hpp"
#include "presentation/ground/stadium_info.hpp"

struct GameMode;

/// The series of one format, as the configuration offers it.
struct CustomSeriesConfig {
  /// The lengths of a series to choose from.
  std::vector<int> matchLimit;
  int defautlMatchesIndex = 0;
  /// "OneDayCT", "T2oCT" or "TestMatchCT"; the series of a tour are told apart by it.
  std::string gameMode;
  /// The place of the format in a tour.
  int orderIndex = 0;
  FIELDS(matchLimit, defautlMatchesIndex, gameMode, orderIndex)

  bool isPlayable() const;
};

/// One series of a tour. Without matches where the player has left out its format.
struct CustomSeries : MatchSeries<SeriesMatch> {
  /// The rules of its format, as they were when the tour began.
  std::shared_ptr<GameMode> gameMode;
  CustomSeriesConfig config;
  std::optional<StadiumInfo> selectedStadiumName;
  PitchType stadiumPitchCondition;
  MatchTime stadiumMatchCondition;
  /// In percent, for each of its matches.
  float weatherProbability = 25;

  CustomSeries() = default;
  /// Of so many matches, of which the first is open.
  CustomSeries(const CustomSeriesConfig& config, int matches);

  bool isTest() const { return config.gameMode == "TestMatchCT"; }
  /// What a saved text says can be played.
  bool isSound() const;

  FIELDS(matchSetupCompleted, currentMatchIndex, totalMatches, matchesWon, matchesTie, matchesDraw, matchesLose,
         difficulty, mode, gameMode, oversInMatch, isLocked, isCompleted, result, config, seriesMatches, seriesName,
         isSeriestWon, isSeriestTie, selectedStadiumName, stadiumPitchCondition, stadiumMatchCondition,
         weatherProbability, isAbandoned)
};

/// Up to three series against one opponent, each of which opens the next.
struct CustomTour {
  using Series = std::shared_ptr<CustomSeries>;

  engine::json::Text tourName;
  // Codes of sides: "IND"
  engine::json::Text yourTeam;
  engine::json::Text oppTeam;
  engine::json::Text tourId;
  bool isCompleted = false;
  bool isAbandoned = false;
  /// Three, in the order of the configuration; none before the player has chosen them.
  std::vector<Series> customSeries;
  FIELDS(tourName, yourTeam, oppTeam, tourId, isCompleted, isAbandoned, customSeries)

  /// None where the tour has no such format.
  Series seriesOf(std::string_view gameMode) const;
};

/// What a player has won in all his tours, and the one that he is on.
struct CustomToursData {
  int totalWinOneDaySeries = 0;
  int totalLoseOneDayISeries = 0;
  int totalTieOneDayISeries = 0;
  int totalWinT20Series = 0;
  int totalLoseT20Series = 0;
  int totalTieT20Series = 0;
  int totalWinTestSeries = 0;
  int totalLoseTestSeries = 0;
  int totalTieTestSeries = 0;
  int totalPlayedTours = 0;
  std::optional<CustomTour> customTour;
  FIELDS(totalWinOneDaySeries, totalLoseOneDayISeries, totalTieOneDayISeries, totalWinT20Series, totalLoseT20Series,
         totalTieT20Series, totalWinTestSeries, totalLoseTestSeries, totalTieTestSeries, totalPlayedTours, customTour)

  /// Counts a series that has ended.
  void count(const CustomSeries& series);
};
