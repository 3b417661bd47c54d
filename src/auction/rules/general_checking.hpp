#pragma once

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Limits the squads that the computer puts together. The user's own bids do not have to keep to them.
class GeneralChecking : public Element {
 public:
  using Element::Element;

  /// True if the franchise can pay this price and the player fits into its squad.
  bool CheckGeneral(const Franchise& team, const DataHolder& player, Rupees price) const;
};

}  // namespace VazAuction
