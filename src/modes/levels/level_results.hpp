#pragma once

#include "core/wallet.hpp"
#include "modes/levels/level_records.hpp"

/// Won levels count once the game's server has taken them. Until then they wait on the device, each player's by
/// themselves, from their last ball on.
namespace level_results {

void keep(const LBQuickMatchResult& result);
/// The server has counted it: trophies and purse follow in one write, and it waits no longer. The coins and tickets of
/// its chest.
Wallet settle(const LBQuickMatchResult& result, const LBQuickMatchReward& reward);
/// Those that still wait, without a word to the player, and not while he plays.
void sendWaiting();

}  // namespace level_results
