#include <benchmark/benchmark.h>

#include "../tests/new_match.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "match/game_manager.hpp"
#include "match/innings.hpp"
#include "match/over_management.hpp"
#include "match/save_mode.hpp"
#include "match/score_book.hpp"
#include "match/scripted_match.hpp"
#include "match/team.hpp"
#include "match/umpire.hpp"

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

/// A Test of 90 overs a day, at its first ball.
Innings& openTest() {
  newMatch(GameMode::testMatch, Mode::TEST, 90).isWatched = true;
  SaveMode::instance->isUserPlayingSaveMode = false;
  SaveMode::currentMatchKey = "ABenchmark";
  engine::openScene("GameScene");
  (new engine::Object("script", &engine::currentScene().root()))->add<ScriptedMatch>();
  engine::runUntil([] { return GameManager::gm->isMatchRunning() && !Match::mmd->currentInnings->inningsJustStarted; });
  return *Match::mmd->currentInnings;
}

void bowlAndSave(Innings& innings) {
  innings.takeGuard();
  innings.score(ScoreBook::read("0", innings), true);
  innings.switchPlayer = true;
  Umpire::ump->Serialise();
}

void simulateTheDayOfATest(benchmark::State& state) {
  for (auto _ : state) {
    Innings& innings = openTest();
    Match::mmd->tillDayEnd = true;
    const double begin = engine::time::wallSeconds();
    innings.Simulate(90);
    state.SetIterationTime(engine::time::wallSeconds() - begin);
  }
}
BENCHMARK(simulateTheDayOfATest)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(10);

/// On the fifth day, when the save holds thousands of deliveries.
void saveTheBallOfATest(benchmark::State& state) {
  Innings& innings = openTest();
  for (int ball = 0; ball < 5 * 90 * 6; ++ball) bowlAndSave(innings);
  for (auto _ : state) bowlAndSave(innings);
}
BENCHMARK(saveTheBallOfATest)->Unit(benchmark::kMicrosecond)->Iterations(200);

void resumeTheFifthDayOfATest(benchmark::State& state) {
  Innings& innings = openTest();
  for (int ball = 0; ball < 5 * 90 * 6; ++ball) bowlAndSave(innings);
  SaveMode::instance->isUserPlayingSaveMode = true;
  Match& match = *Match::mmd;
  const auto yours = match.yourTeam->rosterPlayers, theirs = match.opponentTeam->rosterPlayers;
  for (auto _ : state) {
    Umpire::ump->Deserialise();
    match.yourTeam->rosterPlayers = yours;
    match.opponentTeam->rosterPlayers = theirs;
    for (const auto& scorer : OverManagement::instances) {
      scorer->overs.clear();
      scorer->currentOver = nullptr;
    }
    SaveMode::restorePlay();
  }
  SaveMode::instance->isUserPlayingSaveMode = false;
}
BENCHMARK(resumeTheFifthDayOfATest)->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace
