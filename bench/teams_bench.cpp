#include <benchmark/benchmark.h>

#include "engine/files.hpp"
#include "engine/json.hpp"
#include "teams/all_player_data.hpp"
#include "teams/all_team_data.hpp"
#include "teams/database_records.hpp"
#include "teams/team_services.hpp"

namespace {

/// Both databases from their texts to sides that can play.
void readDatabases(benchmark::State& state) {
  TeamServices::ensure();
  for (auto _ : state) {
    const auto players = engine::json::read<PlayerDatabase>(*engine::files::resource("data/PlayersData.json"));
    const auto teams = engine::json::read<TeamDatabase>(*engine::files::resource("data/TeamsData.json"));
    AllPlayerData::apd->Initialize(players->results);
    AllTeamData::atd->Initilise(teams->results);
  }
}
BENCHMARK(readDatabases)->Unit(benchmark::kMillisecond);

}  // namespace
