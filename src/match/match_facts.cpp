#include "core/match_facts.hpp"

#include "match/match.hpp"
#include "match/team.hpp"

namespace {

bool isSetUp() { return MatchFacts::rules() && Match::mmd->yourTeam && Match::mmd->opponentTeam; }

}  // namespace

bool MatchFacts::isRealtime() { return Match::mmd && Match::mmd->isMP(); }

std::string MatchFacts::key() { return Match::mmd ? Match::mmd->matchUniqueKey : ""; }

const GameMode* MatchFacts::rules() { return Match::mmd ? Match::mmd->gameMode.get() : nullptr; }

std::optional<GameModes> MatchFacts::typeOfMatch() {
  if (!rules()) return std::nullopt;
  return Match::mmd->GetCurrentGameMode();
}

std::optional<MatchFacts::SetUp> MatchFacts::setUp() {
  if (!isSetUp()) return std::nullopt;
  const Match& match = *Match::mmd;
  return SetUp{.yourTeam = match.yourTeam->fullName,
               .opponentTeam = match.opponentTeam->fullName,
               .noOfOvers = match.noOfOvers,
               .difficulty = match.difficulty,
               .stadium = match.SelectedStadiumInMatch.displayName,
               .pitch = match.stadiumPitchCondition.camelCase,
               .timeOfDay = match.stadiumMatchCondition.camelCase};
}

std::optional<MatchFacts::Figures> MatchFacts::figures() {
  if (!isSetUp()) return std::nullopt;
  const Team& team = *Match::mmd->yourTeam;
  const Team::Aggregates shots = team.getAggregatesInAllInnings();
  return Figures{.runs = team.getTotalRunsScoredInAllInnings(),
                 .ballsFaced = team.getTotalBallsFacedAllInnings(),
                 .wickets = team.getTotalWicketsFallenInAllInnings(),
                 .opponentWickets = Match::mmd->opponentTeam->getTotalWicketsFallenInAllInnings(),
                 .singles = shots.singles,
                 .doubles = shots.doubles,
                 .triplesAndMore = shots.triplesAndMore,
                 .fours = team.getTotal4sInAllInnings(),
                 .sixes = team.getTotal6sInAllInnings(),
                 .up = shots.up,
                 .down = shots.down,
                 .left = shots.left,
                 .right = shots.right};
}
