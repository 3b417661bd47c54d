#pragma once

#include <string>
#include <vector>

#include "contests/contest_records.hpp"

/// Recorded innings, which the invented rivals are given as their own. `build/nets innings` records new ones.
namespace recorded_innings {

enum class Hands { newcomer, computer };
/// The first ones stay for the boards that players have seen with them.
enum class Recording { first, latest };
using Innings = std::vector<CashLeagueInningData>;

/// The recorded innings of a campaign and a kind of player; empty where there are none.
const std::vector<Innings>& played(int campaignID, Hands hands, Recording recording);

/// An innings as text, ball by ball: the runs, then `r` if the ball reached the boundary, `b` if it bounced, `w` if a
/// wicket fell.
std::string written(const Innings& innings);
Innings read(const std::string& text);

}  // namespace recorded_innings
