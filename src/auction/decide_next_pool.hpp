#pragma once

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Decides which pool comes next: first the marquee players, then role by role from grade A to D. A second pass offers
/// the unsold players again, but no marquee player.
class DecideNextPool : public Element {
 public:
  using Element::Element;

  /// Moves on to the next pool that has players left. False at the end of a pass.
  bool DecidePool();
  /// Begins a second pass with the unsold players, or a further one. Only after a pass has ended.
  void GoingForUnsold();
  /// True for a player who is in a squad or unsold: the first pass does not offer him again.
  bool isPlaced(const DataHolder& player) const;
  /// The players of a pool who are still to be offered.
  Players playersOf(int pool) const;
};

}  // namespace VazAuction
