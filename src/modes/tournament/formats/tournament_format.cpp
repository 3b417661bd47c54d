#include "modes/tournament/formats/tournament_format.hpp"

#include <algorithm>
#include <array>
#include <set>

namespace Kova::Tournament {

namespace {

using Rounds = std::vector<KnockoutRound>;
using enum TournamentFormat::Draw;

const Rounds kFromOneGroup{
    {{"Semi-Finals", "A1", "A2"}, {"Semi-Finals", "A3", "A4"}},
    {{"Finals", "W1", "W2"}},
};
const Rounds kFromTwoGroups{
    {{"Semi-Finals", "A1", "A2"}, {"Semi-Finals", "B1", "B2"}},
    {{"Finals", "W1", "W2"}},
};
const Rounds kWithQuarterFinals{
    {{"Quarter-Finals", "A1", "B4"},
     {"Quarter-Finals", "B1", "A4"},
     {"Quarter-Finals", "A2", "B3"},
     {"Quarter-Finals", "B2", "A3"}},
    {{"Semi-Finals", "W1", "W2"}, {"Semi-Finals", "W3", "W4"}},
    {{"Finals", "W5", "W6"}},
};
const Rounds kPlayOffs{
    {{"ELIMINATOR", "A3", "A4"}, {"QUALIFIER 1", "A1", "A2"}},
    {{"QUALIFIER 2", "L2", "W1"}},
    {{"FINALS", "W2", "W3"}},
};
const Rounds kBigStarsPlayOffs{
    {{"ELIMINATOR", "A4", "A5"}, {"QUALIFIER 1", "A1", "A2"}},
    {{"KNOCKOUT", "A3", "W1"}},
    {{"CHALLENGER", "L2", "W3"}},
    {{"FINALS", "W2", "W4"}},
};

constexpr int kMost = 20;
/// Four of these join the groups when `hasLateTeams`.
constexpr std::array<std::string_view, 8> kLateTeams{"SLK", "BAN", "IRE", "NAM", "NL", "OMA", "PNG", "SCO"};

// clang-format off
const TournamentFormat kFormats[] = {
    // class                 display name            groups draw   places ladder             teams
    {"AsianCup",            "ASIAN CUP",             1,     once,   4,    kFromOneGroup,      4,  kMost},
    {"LeagueCup",           "LEAGUE CUP",            1,     once,   4,    kFromOneGroup,      4,  kMost},
    {"WorldCup2019",        "WORLD CUP 2019",        1,     once,   4,    kFromOneGroup,      4,  kMost},
    {"ChampionCup",         "CHAMPIONS CUP",         2,     once,   2,    kFromTwoGroups,     4,  kMost},
    {"T20WorldCup",         "T20 WORLD CUP",         2,     once,   2,    kFromTwoGroups,     16, 16, true},
    {"WorldCup2015",        "WORLD CUP",             2,     once,   4,    kWithQuarterFinals, 8,  kMost},
    {"IndiaT20League",      "INDIA T20 LEAGUE",      1,     halves, 4,    kPlayOffs,          10, 10},
    {"PakistanT20League",   "PAKISTAN T20 LEAGUE",   1,     twice,  4,    kPlayOffs,          4,  kMost},
    {"BangladeshT20League", "BANGLADESH T20 LEAGUE", 1,     twice,  4,    kPlayOffs,          4,  kMost},
    {"BigStarsLeague",      "BIG STARS LEAGUE",      1,     twice,  5,    kBigStarsPlayOffs,  5,  kMost},
};
// clang-format on

const TournamentFormat* find(std::string_view TournamentFormat::* member, std::string_view name) {
  const auto* found = std::ranges::find(kFormats, name, member);
  return found == std::end(kFormats) ? nullptr : found;
}

}  // namespace

bool TournamentFormat::canBePlayedBy(std::span<const std::string> teams) const {
  const int count = static_cast<int>(teams.size());
  const std::set<std::string_view> names(teams.begin(), teams.end());
  if (count < leastTeams || count > mostTeams || count % groups != 0 || names.size() != teams.size()) return false;
  return !hasLateTeams || std::ranges::is_permutation(teams.last(kLateTeams.size()), kLateTeams);
}

const TournamentFormat* TournamentFormat::fromDisplayName(std::string_view name) {
  return find(&TournamentFormat::displayName, name);
}
const TournamentFormat* TournamentFormat::fromClassName(std::string_view name) {
  return find(&TournamentFormat::className, name);
}

}  // namespace Kova::Tournament
