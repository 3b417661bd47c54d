#pragma once

#include <vector>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Decides about whole pools without bids: whoever has room for a player and can pay his highest price may get him.
class AutoPopulate : public Element {
 public:
  using Element::Element;

  /// Between turns, and in one until the bids are closed; its player is one of the pool.
  bool mayStart() const;
  /// The rest of this pool, among the bots.
  void skipPool();
  /// All pools to the end of the pass; the user's franchise buys, too.
  void StartAutoPopulate();

 private:
  /// The hammer falls for the bid that stands, so that nobody loses a player whom he was about to get.
  void endTurn();
  void placeAll(const std::vector<Franchise*>& buyers);
};

}  // namespace VazAuction
