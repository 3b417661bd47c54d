#pragma once

#include <string_view>

#include "contests/contest_records.hpp"

/// Makes the match record one innings of the player's side by a contest's rules, and enters the mode; false where the
/// game has no such sides. Its scene is still to be opened.
bool setUpContestMatch(const LiveActiveContest::ContestRules& rules);
/// The same contest once more, from its result or its pause.
void playContestAgain(std::string_view adSpot);
/// "Hit the most sixes in a match of 3 overs with 3 wickets."
std::string ruleInWords(const LiveActiveContest& contest);
/// To the analytics.
void tellContestStart(const LiveActiveContest& contest, bool isRetried);
