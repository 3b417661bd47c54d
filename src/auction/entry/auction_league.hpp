#pragma once

/// Leaves the auction's scene for the main menu.
namespace VazAuction {

void GotoMainScene();
/// Leaves the auction's scene for the main menu, and opens the league of the new squads there.
void GoToAuctionLeague();

}  // namespace VazAuction
