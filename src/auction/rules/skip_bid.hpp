#pragma once

#include <vector>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Decides what a player is worth to the bots, and sells the player on sale without further bids.
class SkipBid : public Element {
 public:
  using Element::Element;

  /// The most that a bot bids for this player.
  static Rupees DecideMaxPrice(const DataHolder& player);
  /// The bots that can have the player on sale for that price.
  std::vector<Franchise*> ElegibleBots(Rupees price) const;
  /// Draws a buyer. A marquee player stays with his old franchise if it is among the candidates.
  Franchise& drawBuyer(const DataHolder& player, const std::vector<Franchise*>& candidates);

  /// Ends the bidding for a player who does not interest the user. One of the bots gets him at its highest price; if
  /// none can, the last bidder does. The user is only asked to match that for a player of the user's old squad.
  void FastBid();
  /// True while bids are open and the user does not lead.
  bool mayFastBid() const;
};

}  // namespace VazAuction
