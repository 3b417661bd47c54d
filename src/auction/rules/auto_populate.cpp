#include "auction/rules/auto_populate.hpp"

#include <algorithm>

#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"

namespace VazAuction {

bool AutoPopulate::mayStart() const {
  return !model.CurrentPool.empty() && model.phase != Phase::matching && model.phase != Phase::sale;
}

void AutoPopulate::skipPool() {
  if (!mayStart()) return;
  endTurn();
  placeAll(model.bots());
  controller.saveData.saveDataNow();
  controller.auctionManager.ChangePool();
}

void AutoPopulate::StartAutoPopulate() {
  if (!mayStart()) return;
  endTurn();
  auto everybody = model.bots();
  everybody.push_back(&model.myTeam());
  do placeAll(everybody);
  while (controller.DecideNext.DecidePool());
  controller.saveData.saveDataNow();
  controller.auctionManager.ChangePool();  // no pool is left: this ends the pass
}

void AutoPopulate::endTurn() {
  const bool isOn = model.phase == Phase::open || model.phase == Phase::bidShown;
  controller.auctionManager.cutShort();
  if (isOn && model.CurrentBidder) model.sell(*model.CurrentSelectedPlayer, *model.CurrentBidder, model.CurrentBidVal);
}

void AutoPopulate::placeAll(const std::vector<Franchise*>& buyers) {
  for (DataHolder* const player : Players(model.CurrentPool)) {
    const Rupees price = SkipBid::DecideMaxPrice(*player);
    std::vector<Franchise*> candidates;
    std::ranges::copy_if(buyers, std::back_inserter(candidates), [&](const Franchise* team) {
      return team->BalanceValue > price && controller.generalChecking.CheckGeneral(*team, *player, price);
    });
    if (candidates.empty())
      model.leaveUnsold(*player);
    else
      model.sell(*player, controller.skipBid.drawBuyer(*player, candidates), price);
  }
}

}  // namespace VazAuction
