#pragma once

#include <algorithm>

#include "auction/application_game_manager.hpp"
#include "game.hpp"

/// An auction without a room, seen by MI.
struct Auction : Game {
  VazAuction::ApplicationGameManager auction;
  VazAuction::GameModel& model = auction.model;
  VazAuction::GameController& rules = auction.controller;
  VazAuction::Franchise& mine = *model.GetTeams("MI");

  /// Nobody is retained, and nobody bids unless he is told to.
  void openWithoutBots() {
    rules.DoRetain();
    stopBots();
  }
  void stopBots() {
    for (VazAuction::Franchise* team : model.bots()) team->BalanceValue = 0;
  }
  void pass(int seconds) {
    while (seconds-- > 0) rules.auctionManager.passSecond();
  }
  void passTurn() { pass(model.BidTime); }
  VazAuction::DataHolder& player() { return *model.CurrentSelectedPlayer; }
};
