#pragma once

#include <string>
#include <vector>

#include "contests/contest_records.hpp"

/// Innings that were really played, for rivals who are invented. `build/nets innings` plays them anew.
namespace recorded_innings {

enum class Hands { newcomer, computer };
using Innings = std::vector<CashLeagueInningData>;

/// Empty where there are none of that kind.
const std::vector<Innings>& played(int campaignID, Hands hands);

/// One ball after the other: its runs, then `r` where it reached the rope, `b` where it bounced, `w` where a wicket
/// fell.
std::string written(const Innings& innings);
Innings read(const std::string& text);

}  // namespace recorded_innings
