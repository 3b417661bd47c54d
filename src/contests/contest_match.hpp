#pragma once

#include <string_view>

#include "contests/contest_records.hpp"

/// Sets up the match by a contest's rules, as one innings of the player's team, and enters the mode. False where the
/// game lacks one of the teams. The caller opens the scene.
bool setUpContestMatch(const LiveActiveContest::ContestRules& rules);
/// Plays the same contest again, from its result or its pause screen.
void playContestAgain(std::string_view adSpot);
/// The contest's task: "Hit the most sixes in a match of 3 overs with 3 wickets."
std::string ruleInWords(const LiveActiveContest& contest);
/// Reports the start of a contest match to the analytics.
void tellContestStart(const LiveActiveContest& contest, bool isRetried);
