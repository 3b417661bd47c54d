#pragma once

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// The order of sale: the marquee players, then role by role from grade A to D. The second pass offers again whom
/// nobody has bought, but no marquee player.
class DecideNextPool : public Element {
 public:
  using Element::Element;

  /// Takes up the next pool that has players left. False at the end of a pass.
  bool DecidePool();
  /// All pools are through: begins a second pass, or another one.
  void GoingForUnsold();
  /// He is in a squad, or nobody wanted him: the first pass does not offer him any more.
  bool isPlaced(const DataHolder& player) const;
  /// Who is still to be offered in it.
  Players playersOf(int pool) const;
};

}  // namespace VazAuction
