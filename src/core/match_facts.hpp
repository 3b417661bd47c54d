#pragma once

#include <optional>
#include <string>

/// All that the core knows of the match record, as plain values. The match answers: see match/match_facts.cpp.
struct MatchFacts {
  /// What the menu has chosen.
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

  // False, empty or none while no match is set up.
  static bool isRealtime();
  static std::string key();
  /// The way of playing that it belongs to: "Quick", "Tournament"... Empty without rules.
  static std::string typeOfMatch();
  /// The tournament, tour or campaign that it is part of.
  static std::string competition();
  static std::optional<SetUp> setUp();
  static std::optional<Figures> figures();
};
