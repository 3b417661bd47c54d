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

  /// Bids `NextBidVal` for a franchise. False where the bid is refused: no bids are open, the franchise leads already,
  /// or `whyNot` gives a reason, which the user is told.
  bool GiveBid(const Franchise& team);
  bool mayBid(const Franchise& team) const;
  /// Why a franchise cannot have the player for this price, in words for the user; none where it can. The text is empty
  /// for a full squad.
  std::optional<std::string> whyNot(const Franchise& team, const DataHolder& player, Rupees price) const;
};

}  // namespace VazAuction
