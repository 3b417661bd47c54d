#pragma once

#include "auction/auction_scene.hpp"
#include "engine/ui/sprite.hpp"

/// Shortcuts to the auction for its screens.
namespace VazAuction {

inline GameModel& gameModel() { return AuctionScene::instance->auction.model; }
inline GameController& rules() { return AuctionScene::instance->auction.controller; }

/// How good a player is at what he is bought for, in percent: "95", or "80/85" for an all-rounder's bat and ball.
std::string abilityOf(const DataHolder& player);
/// Fills a row of any list: name, role and ability, and a mark for a player from overseas.
void showPlayer(const engine::Object& row, const DataHolder& player);
engine::ui::Sprite spriteOf(Role role);

}  // namespace VazAuction
