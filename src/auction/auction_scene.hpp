#pragma once

#include "auction/application_game_manager.hpp"
#include "engine/single.hpp"

/// The auction in its scene, saved for the current user. It is shown by the first `Room` and the first `Screens` below
/// its object.
class AuctionScene : public engine::Single<AuctionScene> {
 public:
  VazAuction::ApplicationGameManager auction;

 private:
  void start() override;
};
