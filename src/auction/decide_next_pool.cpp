#include "auction/decide_next_pool.hpp"

#include <algorithm>

#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"

namespace VazAuction {

namespace {

int poolOf(const DataHolder& player) {
  if (player.isMarquee()) return 0;
  return 1 + static_cast<int>(player.PlayerType) * kGrades + static_cast<int>(player.Pool);
}

}  // namespace

bool DecideNextPool::DecidePool() {
  while (model.poolValue < GameModel::kPools) {
    model.CurrentPool = playersOf(++model.poolValue);
    if (!model.CurrentPool.empty()) return true;
  }
  model.GameOver = true;
  model.FromUnsold = false;
  return false;
}

void DecideNextPool::GoingForUnsold() {
  if (!model.GameOver || model.FromUnsold) return;
  model.FromUnsold = true;
  model.poolValue = 0;  // skips the marquee players
  controller.auctionManager.ChangePool();
}

Players DecideNextPool::playersOf(int pool) const {
  Players players;
  if (model.FromUnsold) {
    std::ranges::copy_if(model.AllUnsoldPlayer, std::back_inserter(players),
                         [pool](const DataHolder* player) { return poolOf(*player) == pool; });
    return players;
  }
  for (DataHolder& player : model.players)
    if (poolOf(player) == pool && !isPlaced(player)) players.push_back(&player);
  return players;
}

bool DecideNextPool::isPlaced(const DataHolder& player) const {
  return std::ranges::count(model.AllUnsoldPlayer, &player) > 0 ||
         std::ranges::any_of(model.VazTeams, [&](const Franchise& team) { return team.holds(player); });
}

}  // namespace VazAuction
