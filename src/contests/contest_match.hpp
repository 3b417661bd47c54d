#pragma once

#include "contests/contest_records.hpp"

/// Makes the match record one innings of the player's side by a contest's rules, and enters the mode; false where the
/// game has no such sides. Its scene is still to be opened.
bool setUpContestMatch(const LiveActiveContest::ContestRules& rules);
/// To the analytics.
void tellContestStart(const LiveActiveContest& contest, bool isRetried);
