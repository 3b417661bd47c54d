#include "modes/tournament/formats/tournament_base.hpp"

#include <algorithm>

#include "core/debugging/my_debug.hpp"
#include "engine/look_up.hpp"
#include "engine/random.hpp"
#include "modes/tournament/formats/tournament_format.hpp"

namespace Kova::Tournament {

namespace {

constexpr int kPrice = 20;
/// Sides in each group before the late ones join; see `hasLateTeams`.
constexpr std::size_t kEarlyTeams = 4;

void append(TournamentBase::Fixtures& to, const TournamentBase::Fixtures& matches) {
  to.insert(to.end(), matches.begin(), matches.end());
}

/// Ten sides in two halves. Each meets the other four of its half twice, its counterpart in the other half twice, and
/// the rest once: 14 matches.
TournamentBase::Fixtures drawHalves(const TournamentBase::Teams& teams) {
  const auto middle = teams.begin() + 5;
  const TournamentBase::Teams a(teams.begin(), middle);
  TournamentBase::Teams b(middle, teams.end());
  TournamentBase::Fixtures matches = TournamentBase::RoundRobin(a, false);
  append(matches, TournamentBase::RoundRobin(b, false));
  TournamentBase::Fixtures secondLeg = matches;
  for (auto& match : secondLeg) std::swap(match.TeamA, match.TeamB);
  append(matches, secondLeg);
  for (std::size_t round = 0; round <= b.size(); ++round) {
    for (std::size_t i = 0; i < a.size(); ++i) matches.push_back({.TeamA = a[i], .TeamB = b[i], .MatchType = "GROUP"});
    std::rotate(b.begin(), b.end() - 1, b.end());
  }
  return matches;
}

/// The round robins of groups A and B, with their fixtures in turn.
TournamentBase::Fixtures drawGroups(const TournamentBase::Teams& a, const TournamentBase::Teams& b) {
  TournamentBase::Fixtures matches;
  const auto ofA = TournamentBase::RoundRobin(a, false), ofB = TournamentBase::RoundRobin(b, false);
  for (std::size_t i = 0; i < ofA.size(); ++i) {
    matches.push_back(ofA[i]);
    matches.back().MatchType = "GROUP A";
    matches.push_back(ofB[i]);
    matches.back().MatchType = "GROUP B";
  }
  return matches;
}

PointsTableData tableOf(const TournamentBase::Teams& teams, std::string_view matchType,
                        const TournamentBase::Fixtures& matches) {
  PointsTableData table;
  for (const std::string& team : teams) {
    PointsTableSingleData row{.TeamName = team};
    for (const auto& match : matches) {
      if (!match.IsMatchCompleted || match.MatchType != matchType || !match.isPlayedBy(team)) continue;
      ++row.TotalMatches;
      if (!match.isTied()) ++(match.WinningTeam == team ? row.MatchesWon : row.MatchesLost);
      row.NetRunRate += match.TeamA == team ? match.MatchRunRateTeamA : match.MatchRunRateTeamB;
    }
    row.Points = 2 * row.MatchesWon + row.MatchesTied();
    table.PointsTable.push_back(row);
  }
  std::ranges::stable_sort(table.PointsTable, [](const auto& better, const auto& worse) {
    return better.Points != worse.Points ? better.Points > worse.Points : better.NetRunRate > worse.NetRunRate;
  });
  for (int rank = 1; PointsTableSingleData & row : table.PointsTable) row.TeamRank = rank++;
  return table;
}

}  // namespace

TournamentBase::TournamentBase(const TournamentFormat& rules, std::string name, Teams teams)
    : format(&rules),
      noOfGroups(rules.groups),
      noOfStages(rules.stages()),
      noOfTeams(static_cast<int>(teams.size())),
      tournamentName(std::move(name)),
      tournamentPrice(kPrice),
      teamsList(std::move(teams)) {
  if (noOfGroups == 1) return;
  const auto size = static_cast<std::ptrdiff_t>(rules.hasLateTeams ? kEarlyTeams : teamsList.size() / 2);
  teamListA.assign(teamsList.begin(), teamsList.begin() + size);
  teamListB.assign(teamsList.begin() + size, teamsList.begin() + 2 * size);
}

// The user's progress.

void TournamentBase::StartTournament() {
  if (!format) return MyDebug::_log("base class method called");
  currentStage = 1;
  currentMatchIndex = knockoutMatchesCount = 0;
  if (format->hasLateTeams) AddAdditionalTeams();
  CreateGroupStageMatches();
  SimulateNonUserMatches();
  RefreshPointsTable();
}

void TournamentBase::UpdateTournament(bool simulateMatches, const ShowUserStatus& showUserStatus) {
  if (!format) return MyDebug::_log("base class method called");
  if (!activeMatch()) return;
  currentMatch().IsMatchActive = false;
  currentMatch().IsMatchCompleted = true;
  if (currentStage == 1 && simulateMatches) SimulateTournamentGroupMatches();
  SimulateNonUserMatches();
  if (currentStage == 1) RefreshPointsTable();
  if (activeMatch()) return;

  const bool isFinal = currentStage == noOfStages;
  userQualifiedForNextStage = CheckIfUserQualifiedForKnockout();
  isCurrentTournamentWon = isFinal && userQualifiedForNextStage;
  isCurrentTournamentLost = !userQualifiedForNextStage;
  if (userQualifiedForNextStage && !isFinal) enterNextStage();
  showUserStatus(userQualifiedForNextStage);
}

/// Starts the next stage. If the user has no match in it, simulates it and goes on to the one after.
void TournamentBase::enterNextStage() {
  do {
    ++currentStage;
    CreateKnockoutMatches();
    SimulateNonUserMatches();
  } while (!activeMatch() && currentStage < noOfStages);
}

bool TournamentBase::CheckIfUserQualifiedForKnockout() const {
  if (currentStage == 1) {
    for (const PointsTableData& table : currentPointsTable)
      for (const PointsTableSingleData& row : table.PointsTable)
        if (row.TeamName == currentUserTeam) return row.TeamRank <= format->places;
    return false;
  }
  const auto last = std::ranges::find(GetMatches().rbegin(), GetMatches().rend(), true, &Fixture::IsUserMatch);
  // Losing "QUALIFIER 1" leaves a second chance.
  return last->WinningTeam == currentUserTeam || last->MatchType == "QUALIFIER 1";
}

const TournamentBase::Fixture* TournamentBase::activeMatch() const {
  return engine::lookUpIf(GetMatches(), &Fixture::IsMatchActive);
}

std::string TournamentBase::rewardName() const {
  return format ? std::string(format->displayName) : std::string(tournamentName);
}

bool TournamentBase::IsVAZOrBBL() const {
  return tournamentType == "vaz" || tournamentType == "vaz_new" || tournamentType == "bbl";
}

// Fixtures.

TournamentBase::Fixtures TournamentBase::RoundRobin(Teams teams, bool doubleRoundRobin) {
  Fixtures matches;
  const std::size_t count = teams.size();
  if (count < 2) return matches;
  const bool isOdd = count % 2 == 1;
  for (std::size_t round = 0; round < (isOdd ? count : count - 1); ++round) {
    for (std::size_t i = 0; i < count / 2; ++i)
      matches.push_back({.TeamA = teams[i], .TeamB = teams[count - 1 - i], .MatchType = "GROUP"});
    // With an even number of sides the first one keeps its place, and the others rotate.
    std::rotate(teams.begin() + (isOdd ? 0 : 1), teams.end() - 1, teams.end());
  }
  if (doubleRoundRobin) append(matches, Fixtures(matches));
  return matches;
}

/// Adds two late sides to each group. The user's side is always in the tournament.
void TournamentBase::AddAdditionalTeams() {
  const auto isUserIn = [this](const Teams& teams) { return std::ranges::count(teams, currentUserTeam) > 0; };
  const Teams lateInA = isUserIn({"IRE", "NAM", "NL"}) ? Teams{currentUserTeam, "SLK"} : Teams{"SLK", "IRE"};
  const Teams lateInB = isUserIn({"OMA", "PNG", "SCO"}) ? Teams{"BAN", currentUserTeam} : Teams{"SCO", "BAN"};
  teamListA.resize(kEarlyTeams);
  teamListB.resize(kEarlyTeams);
  teamListA.insert(teamListA.end(), lateInA.begin(), lateInA.end());
  teamListB.insert(teamListB.end(), lateInB.begin(), lateInB.end());
}

void TournamentBase::CreateGroupStageMatches() {
  using enum TournamentFormat::Draw;
  Fixtures& matches = GetMatches();
  matches = noOfGroups == 2          ? drawGroups(teamListA, teamListB)
            : format->draw == halves ? drawHalves(teamsList)
                                     : RoundRobin(teamsList, format->draw == twice);
  groupMatchesCount = static_cast<int>(matches.size()) / (format->draw == twice ? 2 : 1);
  for (int number = 1; Fixture & match : matches) {
    match.MatchNumber = number++;
    match.IsUserMatch = match.isPlayedBy(currentUserTeam);
  }
}

void TournamentBase::CreateKnockoutMatches() {
  for (const KnockoutMatch& next : engine::at(format->rounds, currentStage - 2)) {
    Fixture match{.TeamA = teamAt(next.teamA), .TeamB = teamAt(next.teamB), .MatchType = std::string(next.matchType)};
    match.IsUserMatch = match.isPlayedBy(currentUserTeam);
    match.MatchNumber = static_cast<int>(GetMatches().size()) + 1;
    GetMatches().push_back(std::move(match));
    ++knockoutMatchesCount;
  }
}

std::string TournamentBase::teamAt(std::string_view place) const {
  const auto number = static_cast<std::size_t>(place[1] - '1');
  if (place[0] == 'A' || place[0] == 'B') return currentPointsTable.at(place[0] - 'A').PointsTable.at(number).TeamName;
  const auto groupMatches = GetMatches().size() - static_cast<std::size_t>(knockoutMatchesCount);
  const Fixture& match = GetMatches().at(groupMatches + number);
  return place[0] == 'W' ? std::string(match.WinningTeam) : match.loser();
}

// Results.

void TournamentBase::SimulateTournamentSingleMatch(Fixture& match) const {
  engine::Random& dice = engine::looseRandom();
  const bool isWonByB = dice.range(0, 10) < 6;
  const int margin = dice.range(1, 10), runs = dice.range(10, 25);
  match.IsMatchCompleted = match.IsMatchUnlocked = true;
  match.IsMatchActive = false;
  match.WinningTeam = isWonByB ? match.TeamB : match.TeamA;
  match.RunsScoredTeamA = isWonByB ? runs - margin : runs;
  match.RunsScoredTeamB = isWonByB ? runs : runs - margin;
  match.BallsDeliveredTeamA = match.BallsDeliveredTeamB = selectedOvers * 6;
  match.setRunRates();
}

void TournamentBase::SimulateNonUserMatches() {
  for (int index = 0; Fixture & match : GetMatches()) {
    const int here = index++;
    if (match.IsMatchCompleted) continue;
    currentMatchIndex = here;
    match.IsMatchActive = match.IsUserMatch;
    if (match.IsUserMatch) return;
    SimulateTournamentSingleMatch(match);
  }
}

void TournamentBase::SimulateTournamentGroupMatches() {
  for (Fixture& match : GetMatches())
    if (!match.IsMatchCompleted) SimulateTournamentSingleMatch(match);
  currentMatchIndex = static_cast<int>(GetMatches().size()) - 1;
}

void TournamentBase::RefreshPointsTable() {
  if (noOfGroups == 2)
    currentPointsTable = {tableOf(teamListA, "GROUP A", GetMatches()), tableOf(teamListB, "GROUP B", GetMatches())};
  else
    currentPointsTable = {tableOf(teamsList, "GROUP", GetMatches())};
}

// Loading a saved tournament.

TournamentBase TournamentBase::drawnAnew(const TournamentFormat& rules) const {
  TournamentBase drawn(rules, tournamentName, teamsList);
  drawn.currentUserTeam = currentUserTeam;
  if (rules.hasLateTeams) drawn.AddAdditionalTeams();
  drawn.CreateGroupStageMatches();
  for (int stage = 2; stage <= currentStage; ++stage)
    for (const KnockoutMatch& match : engine::at(rules.rounds, stage - 2)) {
      drawn.GetMatches().push_back({.MatchType = std::string(match.matchType)});
      ++drawn.knockoutMatchesCount;
    }
  return drawn;
}

bool TournamentBase::resume(const TournamentFormat& rules) {
  if (!rules.canBePlayedBy(teamsList) || !std::ranges::count(teamsList, currentUserTeam) ||
      !std::ranges::count(oversLimit, selectedOvers) || currentStage < 1 || currentStage > rules.stages())
    return false;
  const TournamentBase drawn = drawnAnew(rules);
  const auto isAsDrawn = [](const Fixture& match, const Fixture& expected) {
    const bool hasItsTeams = expected.TeamA.empty() || (match.TeamA == expected.TeamA && match.TeamB == expected.TeamB);
    return hasItsTeams && match.MatchType == expected.MatchType &&
           (!match.IsMatchCompleted || match.isPlayedBy(match.WinningTeam));
  };
  if (!std::ranges::equal(GetMatches(), drawn.GetMatches(), isAsDrawn)) return false;

  // Everything that follows from the fixtures is worked out anew, not taken from the save.
  format = &rules;
  noOfGroups = rules.groups;
  noOfStages = rules.stages();
  teamListA = drawn.teamListA;
  teamListB = drawn.teamListB;
  knockoutMatchesCount = drawn.knockoutMatchesCount;
  for (Fixture& match : GetMatches()) {
    match.IsUserMatch = match.isPlayedBy(currentUserTeam);
    match.IsMatchActive = false;
  }
  SimulateNonUserMatches();
  RefreshPointsTable();
  isCurrentTournamentWon =
      currentStage == noOfStages && !activeMatch() && GetMatches().back().WinningTeam == currentUserTeam;
  isCurrentTournamentLost = !activeMatch() && !isCurrentTournamentWon;
  return true;
}

}  // namespace Kova::Tournament
