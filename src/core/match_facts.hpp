#pragma once

#include <optional>
#include <string>

/// Everything that the core may know about the current match, as plain values. "match/match_facts.cpp" provides them.
struct MatchFacts {
  /// What was chosen in the menu for this match.
  struct SetUp {
    std::string yourTeam, opponentTeam;
    int noOfOvers = 0;
    std::string difficulty, stadium, pitch, timeOfDay;
    /// "CHASETARGET", "FULLGAME" or "TEST"
    std::string kind;
  };
  /// The user's side over all its innings, and the wickets that the other side has lost.
  struct Figures {
    int runs = 0, ballsFaced = 0, wickets = 0, opponentWickets = 0;
    int singles = 0, doubles = 0, triplesAndMore = 0, fours = 0, sixes = 0;
    int up = 0, down = 0, left = 0, right = 0;
  };

  // All of these return false, an empty text or nothing while no match is set up.
  static bool isRealtime();
  static std::string key();
  /// The game mode, such as "Quick" or "Tournament". Empty where the match has no rules yet.
  static std::string typeOfMatch();
  /// The id of the tournament, tour or campaign that the match is part of.
  static std::string competition();
  static std::optional<SetUp> setUp();
  static std::optional<Figures> figures();
};
