#include "app/drawn_auction.hpp"

#include <fmt/format.h>

#include "auction/application_game_manager.hpp"

namespace app {

namespace {

using namespace VazAuction;

/// Bids for the user's franchise by the rules of the bots: only now and then, only for players it has room for, and
/// never above their limit.
void act(ApplicationGameManager& auction, engine::Random& dice) {
  GameModel& model = auction.model;
  const Franchise& mine = model.myTeam();
  if (auction.controller.rTM.isAskingUser()) return auction.controller.rTM.answer(mine, dice.chance(50));
  if (!auction.controller.bidManager.mayBid(mine) || !dice.chance(2)) return;
  const DataHolder& player = *model.CurrentSelectedPlayer;
  if (model.NextBidVal <= SkipBid::DecideMaxPrice(player) &&
      auction.controller.generalChecking.CheckGeneral(mine, player, model.NextBidVal))
    auction.controller.bidManager.GiveBid(mine);
}

std::string inWords(const Franchise& team) {
  const Mislenious tally = team.tally();
  std::string text = fmt::format("{}  {} players, {} from overseas, {} left, {} cards\n", team.code, tally.total,
                                 tally.overSeas(), inLakh(team.BalanceValue), team.RetainCard);
  for (const DataHolder* player : team.squad)
    text +=
        fmt::format("  {:<26}{:<14}{}  {:<10}{:>7}{}\n", player->PlayerName, nameOf(player->PlayerType),
                    nameOf(player->Pool), nameOf(player->NT),
                    inLakh(player->SoldAt ? player->SoldAt : player->retentionPrice), player->SoldAt ? "" : " kept");
  return text + "\n";
}

}  // namespace

std::string drawnAuction(std::string_view side, std::uint64_t seed) {
  ApplicationGameManager auction;
  GameModel& model = auction.model;
  if (!model.GetTeams(side)) return {};
  model.MyTeam = side;
  model.dice.reseed(seed);
  engine::Random dice(seed + 1);
  auction.controller.retainManager.retainAtRandom();
  auction.controller.DoRetain();
  int seconds = 0;
  while (!model.GameOver) {
    act(auction, dice);
    auction.controller.auctionManager.passSecond();
    ++seconds;
  }
  std::string text = inWords(model.myTeam());
  for (const Franchise* team : model.bots()) text += inWords(*team);
  return text + fmt::format("{} unsold, {} s\n", model.AllUnsoldPlayer.size(), seconds);
}

}  // namespace app
