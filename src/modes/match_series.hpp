#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/at.hpp"
#include "engine/json.hpp"

enum class Mode : int;

/// One match of a series.
struct SeriesMatch {
  bool isCompleted = false;
  bool isLocked = true;
  /// True while the match has begun and has no result yet.
  bool isActive = false;
  /// "won", "lose", "tie" or "draw", as the player's side sees it. Empty for a match between other sides.
  std::string result;
  FIELDS(isCompleted, isLocked, isActive, result)
};

/// Several matches between two sides, each of which opens the next: what the series of a tour and of a championship
/// have in common. Each of them lists these members among its own FIELDS, under names that saves rely on.
template <class Match>
struct MatchSeries {
  std::string seriesName;
  /// True once the player has chosen the settings for its matches.
  bool matchSetupCompleted = false;
  int currentMatchIndex = 0;
  int totalMatches = 0;
  // Results of the player's side.
  int matchesWon = 0;
  int matchesTie = 0;
  int matchesDraw = 0;
  int matchesLose = 0;
  std::string difficulty = "EASY";
  Mode mode{};
  /// Overs in an innings, or in a day of a Test.
  int oversInMatch = 0;
  std::string result;
  std::vector<Match> seriesMatches;
  bool isSeriestWon = false;
  bool isSeriestTie = false;
  bool isLocked = true;
  bool isCompleted = false;
  /// True if the player has conceded the matches that were left.
  bool isAbandoned = false;

  Match& currentMatch() { return engine::at(seriesMatches, currentMatchIndex); }
  bool isSeriesLastMatch() const { return currentMatchIndex + 1 == totalMatches; }
  int completedMatches() const {
    return static_cast<int>(std::ranges::count(seriesMatches, true, &Match::isCompleted));
  }
  int matchesLeft() const { return totalMatches - completedMatches(); }
  /// True once the player's side has more wins than it can still have defeats.
  bool isWonEarly() const { return !isCompleted && matchesWon > matchesLose + matchesLeft(); }
  /// Also true once it is won.
  bool canBeWon() const { return matchesWon + matchesLeft() > matchesLose; }
  /// False for a saved series whose matches contradict each other.
  bool hasSoundMatches() const {
    return totalMatches == std::ssize(seriesMatches) && currentMatchIndex >= 0 &&
           currentMatchIndex < std::max(totalMatches, 1);
  }

  /// Restarts the series with `count` matches, of which the first is unlocked.
  void setMatches(int count) {
    totalMatches = count;
    currentMatchIndex = 0;
    seriesMatches.assign(static_cast<std::size_t>(count), Match());
    if (count > 0) seriesMatches.front().isLocked = false;
  }
  /// Makes a match the current one, and sets its state.
  void updateMatchStatus(int index, bool isMatchActive, bool isMatchCompleted, bool isMatchLocked) {
    currentMatchIndex = index;
    Match& match = currentMatch();
    match.isActive = isMatchActive;
    match.isCompleted = isMatchCompleted;
    match.isLocked = isMatchLocked;
  }
  /// Enters the result of the current match for the player's side, and unlocks the next match. If several flags are
  /// true, a tie counts before a draw, and a draw before a win.
  void endMatch(bool isTie, bool isDraw, bool isWin) {
    Match& match = currentMatch();
    match.isCompleted = true;
    match.isActive = false;
    match.result = isTie ? "tie" : isDraw ? "draw" : isWin ? "won" : "lose";
    ++(isTie ? matchesTie : isDraw ? matchesDraw : isWin ? matchesWon : matchesLose);
    if (!isSeriesLastMatch()) engine::at(seriesMatches, currentMatchIndex + 1).isLocked = false;
  }
  /// Concedes all matches that are left. Each becomes the current one, then `lose` is called to enter the defeat.
  template <class Lose>
  void abandon(Lose lose) {
    isAbandoned = true;
    for (int i = 0; i < totalMatches; ++i) {
      if (engine::at(seriesMatches, i).isCompleted) continue;
      updateMatchStatus(i, false, false, false);
      lose();
    }
  }
};
