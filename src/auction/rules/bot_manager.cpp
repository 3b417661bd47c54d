#include "auction/rules/bot_manager.hpp"

#include <algorithm>

#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"

namespace VazAuction {

namespace {

/// The highest bid that a bot matches with one of its cards.
Rupees worthACard(const DataHolder& player) {
  if (player.isMarquee()) return 2 * player.BasePrice + 50 * kLakh;
  return player.Pool == Grade::A ? player.BasePrice + 40 * kLakh : 0;
}

}  // namespace

void BotManager::passSecond() {
  if (--CheckInterval > 1) return;
  restart();
  CheckBotAI();
}

void BotManager::CheckBotAI() {
  if (model.NextBidVal > SkipBid::DecideMaxPrice(*model.CurrentSelectedPlayer)) return;
  auto bots = controller.skipBid.ElegibleBots(model.NextBidVal);
  std::erase_if(bots, [this](const Franchise* team) { return std::ranges::count(ExcludeList, team) > 0; });
  while (!bots.empty()) {
    const Franchise* const drawn = model.dice.pick(bots);
    if (drawn != model.CurrentBidder) {
      controller.bidManager.GiveBid(*drawn);
      return;
    }
    ExcludeList.push_back(drawn);
    std::erase(bots, drawn);
  }
}

void BotManager::DecideRTm() {
  const DataHolder& player = *model.CurrentSelectedPlayer;
  const Franchise& old = *model.GetTeams(player.PrevTeam);
  controller.rTM.answer(old, model.CurrentBidVal <= worthACard(player) &&
                                 controller.generalChecking.CheckGeneral(old, player, model.CurrentBidVal));
}

}  // namespace VazAuction
