#include "auction/rules/retain_manager.hpp"

#include <algorithm>

#include "auction/game_model.hpp"
#include "engine/at.hpp"

namespace VazAuction {

namespace {

constexpr int kMost = 3;
constexpr std::array<int, kCareerLevels> kMostOfLevel{1, 2, 1};

void countCards(Franchise& team) {
  team.RetainCard = static_cast<int>(team.squad.size()) < kMost ? Franchise::kCards : Franchise::kCards - 1;
}

}  // namespace

Players RetainManager::candidates(const Franchise& team) const {
  Players players;
  for (DataHolder& player : model.players)
    if (player.PrevTeam == team.code && player.stats.isretentionplayer == "true" &&
        static_cast<int>(players.size()) < model.AllowCount)
      players.push_back(&player);
  return players;
}

std::string_view RetainManager::whyNot(const Franchise& team, const DataHolder& player) const {
  const Mislenious kept = team.tally();
  if (kept.total >= kMost) return "You have kept three already";
  if (engine::at(kept.inLevel, player.NT) >= engine::at(kMostOfLevel, player.NT))
    return "Player of this category has reached its limit";
  return {};
}

bool RetainManager::retain(Franchise& team, DataHolder& player) {
  if (team.holds(player) || !whyNot(team, player).empty()) return false;
  team.squad.push_back(&player);
  team.BalanceValue -= player.retentionPrice;
  if (team.code == model.MyTeam) player.stats.retentionprice = std::to_string(player.retentionPrice);
  countCards(team);
  return true;
}

void RetainManager::release(Franchise& team, DataHolder& player) {
  if (std::erase(team.squad, &player) == 0) return;
  team.BalanceValue += player.retentionPrice;
  countCards(team);
}

void RetainManager::SetRetainForOtherPlayers() {
  model.ResetAllTeams(model.MyTeam);
  for (Franchise* team : model.bots()) retainDearest(*team);
}

void RetainManager::retainAtRandom() {
  model.ResetAllTeams();
  for (Franchise& team : model.VazTeams) retainDearest(team);
}

void RetainManager::retainDearest(Franchise& team) {
  const Players all = candidates(team);
  for (const auto level : {CareerLevel::Capped, CareerLevel::Uncapped, CareerLevel::Overseas}) {
    Players kind;
    std::ranges::copy_if(all, std::back_inserter(kind), [level](const DataHolder* one) { return one->NT == level; });
    const auto dearest = std::ranges::max_element(kind, {}, &DataHolder::retentionPrice);
    if (dearest != kind.end()) retain(team, **dearest);
  }
}

}  // namespace VazAuction
