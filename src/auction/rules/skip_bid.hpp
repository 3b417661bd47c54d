#pragma once

#include <vector>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// What a player is worth to the bots, and who of them could have him.
class SkipBid : public Element {
 public:
  using Element::Element;

  /// No bot bids more for him.
  static Rupees DecideMaxPrice(const DataHolder& player);
  /// The bots that can have the player of this turn for that price.
  std::vector<Franchise*> ElegibleBots(Rupees price) const;
  /// One of the candidates. A marquee player stays with his old franchise where he can.
  Franchise& drawBuyer(const DataHolder& player, const std::vector<Franchise*>& candidates);

  /// The user does not care for this player: one of the bots has him at its highest price, or else who has bid last.
  /// The user is only asked whether he matches that for somebody of his own old squad.
  void FastBid();
  /// Not while the user's own bid stands.
  bool mayFastBid() const;
};

}  // namespace VazAuction
