#include "auction/rules/skip_bid.hpp"

#include <algorithm>

#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"
#include "engine/at.hpp"

namespace VazAuction {

Rupees SkipBid::DecideMaxPrice(const DataHolder& player) {
  constexpr std::array<Rupees, kGrades> possibleMultiply{300 * kLakh, 200 * kLakh, 25 * kLakh, 15 * kLakh};
  return player.isMarquee() ? 2 * player.BasePrice : player.BasePrice + engine::at(possibleMultiply, player.Pool);
}

std::vector<Franchise*> SkipBid::ElegibleBots(Rupees price) const {
  auto bots = model.bots();
  std::erase_if(bots, [&](const Franchise* team) {
    return !controller.generalChecking.CheckGeneral(*team, *model.CurrentSelectedPlayer, price);
  });
  return bots;
}

Franchise& SkipBid::drawBuyer(const DataHolder& player, const std::vector<Franchise*>& candidates) {
  const auto old = std::ranges::find(candidates, player.PrevTeam, &Franchise::code);
  return player.isMarquee() && old != candidates.end() ? **old : *model.dice.pick(candidates);
}

bool SkipBid::mayFastBid() const { return model.phase == Phase::open && model.CurrentBidder != &model.myTeam(); }

void SkipBid::FastBid() {
  if (!mayFastBid()) return;
  const DataHolder& player = *model.CurrentSelectedPlayer;
  const Rupees price = DecideMaxPrice(player);
  const auto bots = ElegibleBots(price);
  model.Skipped = true;
  if (!bots.empty()) {
    model.CurrentBidder = &drawBuyer(player, bots);
    model.CurrentBidVal = price;
  }
  if (!model.CurrentBidder) return controller.auctionManager.Unsold();
  if (player.PrevTeam != model.MyTeam || !controller.rTM.ask()) controller.auctionManager.SetPlayer();
}

}  // namespace VazAuction
