#pragma once

#include <string_view>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Before the first turn each franchise may keep three of its players at a fixed price: one capped, two uncapped, one
/// from overseas. The third costs a right-to-match card.
class RetainManager : public Element {
 public:
  using Element::Element;

  /// Who may be kept, the best first.
  Players candidates(const Franchise& team) const;
  /// Why he cannot be kept as well; empty where he can.
  std::string_view whyNot(const Franchise& team, const DataHolder& player) const;
  /// False, and nothing changes, where there is a reason against it.
  bool retain(Franchise& team, DataHolder& player);
  void release(Franchise& team, DataHolder& player);

  /// The bots keep the dearest of each kind.
  void SetRetainForOtherPlayers();
  /// All ten do, whomever the user has chosen.
  void retainAtRandom();

 private:
  void retainDearest(Franchise& team);
};

}  // namespace VazAuction
