#pragma once

#include <vector>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Decides about whole pools without bids. A player goes to a franchise that has room and can pay his highest price,
/// drawn at random.
class AutoPopulate : public Element {
 public:
  using Element::Element;

  /// True between turns, and in a turn until the bids are closed.
  bool mayStart() const;
  /// Gives the rest of this pool to the bots.
  void skipPool();
  /// Gives the players of all remaining pools to the franchises, the user's included.
  void StartAutoPopulate();

 private:
  /// Ends the current turn. A bid that stands wins, so that no franchise loses a player whom it was about to get.
  void endTurn();
  void placeAll(const std::vector<Franchise*>& buyers);
};

}  // namespace VazAuction
