#pragma once

#include "auction/application_game_manager.hpp"
#include "engine/component.hpp"

/// An auction in its scene, kept for the current user. Of all that stands below its object, the first `Room` and the
/// first `Screens` are those of the auction.
class AuctionScene : public engine::Component {
 public:
  static engine::Ref<AuctionScene> instance;

  VazAuction::ApplicationGameManager auction;

 private:
  void wake() override { instance = this; }
  void start() override;
};
