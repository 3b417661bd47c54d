#include "auction/auction_manager.hpp"

#include <algorithm>

#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"

namespace VazAuction {

namespace {

/// How much the next bid must add: 10 lakh up to a price of 200 lakh, then 10 more for each further 100.
Rupees stepAfter(Rupees bid) {
  constexpr Rupees kBand = 100 * kLakh, kStep = 10 * kLakh;
  const Rupees band = (bid + kBand - 1) / kBand;
  return (std::max<Rupees>(band, 2) - 1) * kStep;
}

}  // namespace

Over AuctionManager::enter(Phase phase, std::function<void()> next) {
  model.phase = phase;
  return [self = engine::Ref(this), step = ++step_, next = std::move(next)] {
    if (self && self->step_ == step && next) next();
  };
}

void AuctionManager::GetPlayer() {
  if (model.CurrentPool.empty()) return ChangePool();
  model.CurrentSelectedPlayer = model.CurrentPool.front();
  model.CurrentBidder = nullptr;
  model.CurrentBidVal = model.NextBidVal = model.CurrentSelectedPlayer->BasePrice;
  view.room->ReadingForNextPlayer(enter(Phase::read, [this] { GetPlayerNew(); }));
}

void AuctionManager::GetPlayerNew() {
  controller.botManager.ResetList();
  DecideNextBid();
}

void AuctionManager::DecideNextBid() {
  model.CurrentBidVal = model.NextBidVal;
  model.NextBidVal += stepAfter(model.CurrentBidVal);
  model.Time = model.BidTime;
  controller.botManager.restart();
  enter(Phase::open);
  view.room->askForBid();
  model.Skipped = false;
}

void AuctionManager::passSecond() {
  if (model.phase != Phase::open) return;
  if (--model.Time <= 0) return closeBids();
  controller.botManager.passSecond();
}

void AuctionManager::closeBids() {
  if (!model.CurrentBidder) return Unsold();
  if (!controller.rTM.ask()) SetPlayer();
}

void AuctionManager::Unsold() {
  enter(Phase::over);
  model.leaveUnsold(*model.CurrentSelectedPlayer);
  controller.saveData.saveDataNow();
  GetPlayer();
}

void AuctionManager::SetPlayer() {
  SetPlayerNow();
  showSale();
}

void AuctionManager::SetPlayerNow() {
  model.sell(*model.CurrentSelectedPlayer, *model.CurrentBidder, model.CurrentBidVal);
  controller.saveData.saveDataNow();
}

void AuctionManager::showSale() {
  view.room->FinalGive(enter(Phase::sale, [this] { GetPlayer(); }));
}

void AuctionManager::ChangePool() {
  if (controller.DecideNext.DecidePool()) return view.screens->ShowPool(enter(Phase::over, [this] { GetPlayer(); }));
  enter(Phase::over);
  view.screens->ShowTeamPanel();
}

void AuctionManager::cutShort() {
  enter(Phase::over);
  view.room->stop();
}

}  // namespace VazAuction
