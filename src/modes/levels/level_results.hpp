#pragma once

#include "core/player/wallet.hpp"
#include "modes/levels/level_records.hpp"

/// Won levels that the game's server has not accepted yet. They wait on the device, separately for each player, and
/// count only once the server has taken them.
namespace level_results {

/// Keeps a won level until the server has accepted it. Replaces an older result of the same level, but not by fewer
/// trophies. Returns what is kept.
LBQuickMatchResult keep(LBQuickMatchResult result);
/// Enters a level that the server has accepted: adds its trophies and its chest, and stops keeping it. Returns the
/// coins and tickets of the chest.
Wallet settle(const LBQuickMatchResult& result, const LBQuickMatchReward& reward);
/// Sends the levels that still wait, without telling the player. Does nothing during a match.
void sendWaiting();

}  // namespace level_results
