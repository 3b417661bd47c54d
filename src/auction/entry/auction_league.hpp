#pragma once

namespace VazAuction {

/// Leaves the auction's scene for the main menu.
void GotoMainScene();
/// Leaves the auction's scene for the main menu, and opens the league of the new squads there.
void GoToAuctionLeague();

}  // namespace VazAuction
