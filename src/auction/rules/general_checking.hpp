#pragma once

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// How the computer makes up a squad. The user may do as he likes within the limits of a bid.
class GeneralChecking : public Element {
 public:
  using Element::Element;

  /// The franchise can have the player for this price, and he fits into its squad.
  bool CheckGeneral(const Franchise& team, const DataHolder& player, Rupees price) const;
};

}  // namespace VazAuction
