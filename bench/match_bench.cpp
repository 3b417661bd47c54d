#include <benchmark/benchmark.h>

#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "match/score_book.hpp"
#include "match/team.hpp"

namespace {

/// One innings of 20 overs, by the scorer and both sides.
void scoreAnInnings(benchmark::State& state) {
  ScoreBook book(20, {"A"}, {"B"});
  for (auto _ : state) {
    for (const auto& team : {Match::mmd->yourTeam, Match::mmd->opponentTeam}) team->resetAllData();
    book.startInnings(0);
    for (int over = 0; over < 20; ++over) book.bowl(over % 2 ? "Player 11" : "Player 10", "0 1 4 2 Wd 1 0");
  }
}
BENCHMARK(scoreAnInnings)->Unit(benchmark::kMicrosecond);

}  // namespace
