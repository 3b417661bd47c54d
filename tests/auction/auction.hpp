#pragma once

#include <algorithm>

#include "auction/application_game_manager.hpp"
#include "game.hpp"

/// An auction without its room on the screen. The user's team is MI.
struct Auction : Game {
  VazAuction::ApplicationGameManager auction;
  VazAuction::GameModel& model = auction.model;
  VazAuction::GameController& rules = auction.controller;
  VazAuction::Franchise& mine = *model.GetTeams("MI");

  /// Begins the auction: no team keeps a player, and no computer team bids unless the test makes it.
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
