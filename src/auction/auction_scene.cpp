#include "auction/auction_scene.hpp"

#include "core/player/game_profile_manager.hpp"

ENGINE_COMPONENT(AuctionScene)

void AuctionScene::start() {
  if (auto* room = object.getBelow<VazAuction::Room>()) auction.view.room = room;
  if (auto* screens = object.getBelow<VazAuction::Screens>()) auction.view.screens = screens;
  auction.model.dice.reseed(engine::looseRandom().bits());
  later(1, [this] { auction.controller.auctionManager.passSecond(); }, 1);
  auction.controller.saveData.CheckResumeStat(GameProfileManager::currentUserId());
}
