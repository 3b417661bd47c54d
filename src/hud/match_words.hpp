#pragma once

#include <string>
#include <string_view>

class Innings;
class Team;
struct GameMode;

/// "1 WICKET", "2 SIXES", "3 coins".
std::string counted(int number, std::string_view thing);

/// "all out after 3 wickets", for a match of so few overs that a side has fewer than ten; otherwise empty.
std::string allOutInWords(const GameMode& mode, int overs);

/// By how much a side has won the match.
struct Margin {
  int number = 0;
  /// Wickets, and not runs.
  bool isInWickets = false;
  /// An innings more than these runs.
  bool hasInnings = false;
};
Margin marginOf(const Team& winner);

// Texts on how the match stands, as television writes them. All in capitals.

/// "NEED 12 FROM 8 BALLS" in a chase, "DAY 2 SESSION 1" in a Test; empty while a total is being set.
std::string situationInWords();
/// "INNINGS 2 - DAY 3 / SESSION 1", for a Test.
std::string dayInWords(bool isSidesFirstInnings);
/// For the pause screen: "INDIA NEEDS 12 RUNS IN 8 BALLS WITH 3 WICKETS", or the day of a Test and `taskInWords`.
std::string standingInWords();
/// From the second innings on, what the batting side has to make up for: "INDIA TRAIL BY 57 RUNS", "INDIA NEED 18 RUNS
/// TO WIN". After rain it also names the overs.
std::string taskInWords();
/// The result of a match: "INDIA WON BY 3 WICKETS", "MATCH DRAWN".
std::string resultInWords();
/// "FOW:  12/1  40/2". Includes the wickets that had fallen before a level began.
std::string fallOfWicketsInWords(const Innings& innings);
