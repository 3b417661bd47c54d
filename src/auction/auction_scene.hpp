#pragma once

#include "auction/application_game_manager.hpp"
#include "engine/single.hpp"

/// An auction in its scene, kept for the current user. Of all that stands below its object, the first `Room` and the
/// first `Screens` are those of the auction.
class AuctionScene : public engine::Single<AuctionScene> {
 public:
  VazAuction::ApplicationGameManager auction;

 private:
  void start() override;
};
