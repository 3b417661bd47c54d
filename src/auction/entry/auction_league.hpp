#pragma once

/// The ways out of the auction's scene.
namespace VazAuction {

void GotoMainScene();
/// The squads play their league: the menu opens with it.
void GoToAuctionLeague();

}  // namespace VazAuction
