#include "app/drawn_championship.hpp"

#include <fmt/format.h>

#include "engine/random.hpp"
#include "modes/championship/wtc_manager.hpp"

namespace app {

namespace {

void drawResult(WTCManager& championship, const WTCManager::Series& series) {
  engine::Random& dice = engine::looseRandom();
  const int verdict = dice.range(0, 10);
  const double margin = verdict < 2 ? 0 : dice.range(1, 100) / 1000.0;
  const double nrr = verdict < 7 ? margin : -margin;
  series->currentMatchIndex = series->completedMatches();
  championship.calculateResult(series, nrr, -nrr, false, verdict < 2, verdict < 7);
}

std::string inWords(const WTCManager& championship) {
  const WTCTour& tour = championship.wtcTour;
  const auto mark = [&](const std::string& team) { return team == tour.userTeam ? "> " + team : team; };
  std::string text = fmt::format("{:<13}{:>4}{:>4}{:>4}{:>4}  {:>4}{:>4}{:>4}{:>4}{:>6}{:>8}\n", "TEST SERIES", "P",
                                 "W", "L", "D", "P", "W", "L", "D", "PTS", "NRR");
  for (const WTCTeam& team : tour.wtcTeams)
    text += fmt::format("{:>2}  {:<9}{:>4}{:>4}{:>4}{:>4}  {:>4}{:>4}{:>4}{:>4}{:>6}{:>+8.3f}\n", team.rank,
                        mark(team.teamName), team.seriesPlayed, team.seriesWins, team.seriesLosses, team.seriesTies,
                        team.played, team.wins, team.losses, team.ties, team.points, 6 * team.nrr);
  const WTCSeries& final = *tour.wtcSeries.back();
  return text + fmt::format("\nFINAL  {} - {}\n{} HAVE WON THE CHAMPIONSHIP\n", mark(final.teamA.teamName),
                            mark(final.teamB.teamName), final.winningTeam);
}

}  // namespace

std::string drawnChampionship(std::string_view side) {
  WTCManager& championship = *WTCManager::instance;
  championship.wtcTour.userTeam = std::string(side);
  championship.SetUserSeriesInAllSeries();
  championship.SimulateSeriesData();
  for (const auto& series : championship.wtcTour.wtcSeries)
    while (series->isUserSeries && !series->isCompleted) drawResult(championship, series);
  return inWords(championship);
}

}  // namespace app
