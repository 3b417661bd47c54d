#include "auction/game_model.hpp"

#include <algorithm>

#include "auction/json_data_for_players.hpp"
#include "engine/look_up.hpp"
#include "teams/all_team_data.hpp"

namespace VazAuction {

GameModel::GameModel() : players(JsonDataForPlayers::FetchDataFromFile()) {
  for (std::size_t i = 0; i < VazTeams.size(); ++i) VazTeams[i].code = AllTeamData::vazModeTeamsName[i];
  ResetAllTeams();
}

Franchise* GameModel::GetTeams(std::string_view code) { return engine::lookUp(VazTeams, code, &Franchise::code); }

std::vector<Franchise*> GameModel::bots() {
  std::vector<Franchise*> others;
  for (Franchise& team : VazTeams)
    if (team.code != MyTeam) others.push_back(&team);
  return others;
}

void GameModel::ResetAllTeams(std::string_view except) {
  for (Franchise& team : VazTeams)
    if (team.code != except) team = {.code = team.code, .BalanceValue = BalanceOfWallet};
}

std::string GameModel::WhichCategory() const {
  if (poolValue >= kPools) return {};
  if (poolValue <= 0) return "Marquee";
  const auto role = static_cast<Role>((poolValue - 1) / kGrades);
  if (!FromUnsold) return std::string(nameOf(role));
  return "UNSOLD-" + std::string(role == Role::ALLROUNDER ? "ALL ROUNDER" : nameOf(role));
}

std::string_view GameModel::WhichPool() const {
  return poolValue < 1 || poolValue >= kPools ? "" : nameOf(static_cast<Grade>((poolValue - 1) % kGrades));
}

void GameModel::sell(DataHolder& player, Franchise& buyer, Rupees price) {
  buyer.BalanceValue -= price;
  buyer.squad.push_back(&player);
  player.SoldTo = buyer.code;
  player.SoldAt = price;
  std::erase(CurrentPool, &player);
  std::erase(AllUnsoldPlayer, &player);
}

void GameModel::leaveUnsold(DataHolder& player) {
  player.SoldTo = "UNSOLD";
  std::erase(CurrentPool, &player);
  if (!FromUnsold) AllUnsoldPlayer.push_back(&player);
}

}  // namespace VazAuction
