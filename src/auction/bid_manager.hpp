#pragma once

#include <optional>
#include <string>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Takes the bids of the user and of the bots.
class BidManager : public Element {
 public:
  using Element::Element;

  /// A bid of `NextBidVal`. Refused while no bids are taken, and from who leads; the user is told other reasons.
  bool GiveBid(const Franchise& team);
  bool mayBid(const Franchise& team) const;
  /// Why a franchise cannot have the player for this price, in words for the user; none where it can. That of a full
  /// squad has no words.
  std::optional<std::string> whyNot(const Franchise& team, const DataHolder& player, Rupees price) const;
};

}  // namespace VazAuction
