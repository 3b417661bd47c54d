#pragma once

#include <string>

// How the match stands, as television says it. All in capitals.

/// "NEED 12 FROM 8 BALLS" in a chase, "DAY 2 SESSION 1" in a Test; empty while a total is being set.
std::string situationInWords();
/// "INNINGS 2 - DAY 3 / SESSION 1" of a Test.
std::string dayInWords(bool isSidesFirstInnings);
/// For who has paused: "INDIA NEEDS 12 RUNS IN 8 BALLS WITH 3 WICKETS".
std::string standingInWords();
/// At the change of innings: "INDIA TRAIL BY 57 RUNS", "INDIA NEED 18 RUNS TO WIN".
std::string taskInWords();
/// Of a match that is over: "INDIA WON BY 3 WICKETS", "MATCH DRAWN".
std::string resultInWords();
