#pragma once

#include <functional>

#include "auction/element.hpp"
#include "auction/game_view.hpp"
#include "engine/ref.hpp"

namespace VazAuction {

enum class Phase;

/// Leads through the turns. Players come up one after the other: the auctioneer reads out the name, bids come in until
/// the countdown ends, and the hammer falls.
class AuctionManager : public Element, public engine::Target {
 public:
  using Element::Element;

  /// Begins the turn of the next player in the pool, or goes on to the next pool where none is left.
  void GetPlayer();
  /// Counts down while bids are open, and lets the bots think. To be called for every second of game time.
  void passSecond();
  /// Opens the next round of bids: `NextBidVal` becomes the bid that stands (in a new turn it is the base price), and
  /// the countdown starts again.
  void DecideNextBid();
  /// Sells the player to `CurrentBidder`, and shows it.
  void SetPlayer();
  /// Sells the player to `CurrentBidder` and saves, without showing it yet: the sale holds even if the game is closed
  /// now.
  void SetPlayerNow();
  /// Shows the sale in the room, and then begins the next turn.
  void showSale();
  /// Ends the turn without a buyer, and begins the next one.
  void Unsold();
  /// Puts up the next pool of this pass; at the end of the pass, shows the user's squad.
  void ChangePool();
  /// Breaks off the turn, or the list of the pool, without a result. The caller then decides about all players who are
  /// left in the pool.
  void cutShort();

  /// Moves the turn to a phase. The room or screen calls the returned function when it has shown that phase, and then
  /// `next` runs. Each call makes earlier ones void, so that a turn cannot end twice.
  Over enter(Phase phase, std::function<void()> next = {});

 private:
  void GetPlayerNew();
  void closeBids();

  int step_ = 0;
};

}  // namespace VazAuction
