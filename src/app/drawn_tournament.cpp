#include "app/drawn_tournament.hpp"

#include <fmt/format.h>

#include <algorithm>

#include "engine/random.hpp"
#include "modes/tournament/formats/tournament_creator.hpp"
#include "modes/tournament/tournament_handler.hpp"

namespace app {

namespace {

using Kova::Tournament::TournamentBase;

void drawResult(TournamentBase::Fixture& match) {
  engine::Random& dice = engine::looseRandom();
  match.RunsScoredTeamA = dice.range(12, 24);
  match.RunsScoredTeamB = match.RunsScoredTeamA + (dice.chance(50) ? 1 : -1) * dice.range(1, 10);
  match.BallsDeliveredTeamA = match.BallsDeliveredTeamB = 12;
  match.setRunRates();
  match.WinningTeam = match.RunsScoredTeamA > match.RunsScoredTeamB ? match.TeamA : match.TeamB;
}

std::string inWords(const TournamentBase& tournament) {
  const auto mark = [&](const std::string& team) { return team == tournament.currentUserTeam ? "> " + team : team; };
  std::string text = tournament.tournamentName + "\n";
  for (char group = 'A'; const auto& table : tournament.currentPointsTable) {
    const std::string title = tournament.noOfGroups > 1 ? fmt::format("POOL {}", group++) : "TABLE";
    text += fmt::format("\n{:<12}{:>4}{:>4}{:>4}{:>5}{:>8}\n", title, "P", "W", "L", "PTS", "NRR");
    for (const auto& row : table.PointsTable)
      text += fmt::format("{:>2}  {:<8}{:>4}{:>4}{:>4}{:>5}{:>+8.3f}\n", row.TeamRank, mark(row.TeamName),
                          row.TotalMatches, row.MatchesWon, row.MatchesLost, row.Points, row.runsAnOver());
  }
  text += "\n";
  for (const auto& match : tournament.GetMatches())
    if (!match.MatchType.starts_with("GROUP"))
      text += fmt::format("{:>3}  {:<16}{:>6} {:>3} - {:<3} {:<6}  {}\n", match.MatchNumber, match.MatchType,
                          mark(match.TeamA), match.RunsScoredTeamA, match.RunsScoredTeamB, mark(match.TeamB),
                          match.WinningTeam);
  return text + "\n" + tournament.GetMatches().back().WinningTeam + " HAVE WON THE " + tournament.tournamentName + "\n";
}

}  // namespace

std::string drawnTournament(std::string_view name, std::string_view side) {
  const auto all = TournamentHandler::instance->GetTournamentDataFromConfig();
  const auto config = std::ranges::find(all, name, &TournamentConfig::name);
  if (config == all.end()) return {};
  for (;;) {
    const auto tournament = Kova::Tournament::TournamentCreator::CreateTournamentInstance(*config);
    tournament->currentUserTeam = std::string(side);
    tournament->selectedOvers = config->overLimit.front();
    tournament->StartTournament();
    while (tournament->activeMatch()) {
      drawResult(tournament->currentMatch());
      tournament->UpdateTournament(false, [](bool) {});
    }
    if (tournament->currentStage == tournament->noOfStages) return inWords(*tournament);
  }
}

}  // namespace app
