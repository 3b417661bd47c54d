#pragma once

#include <string_view>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Lets each franchise retain three of its old players at a fixed price before the first turn: one capped, two
/// uncapped, one from overseas. The third costs a right-to-match card.
class RetainManager : public Element {
 public:
  using Element::Element;

  /// The players whom a franchise may retain, the best first.
  Players candidates(const Franchise& team) const;
  /// Why a franchise cannot retain this player, too; empty where it can.
  std::string_view whyNot(const Franchise& team, const DataHolder& player) const;
  /// Retains a player. False, with nothing changed, where `whyNot` gives a reason.
  bool retain(Franchise& team, DataHolder& player);
  void release(Franchise& team, DataHolder& player);

  /// Lets each bot retain its most expensive player of each kind.
  void SetRetainForOtherPlayers();
  /// Lets all ten franchises retain players, the user's included.
  void retainAtRandom();

 private:
  void retainDearest(Franchise& team);
};

}  // namespace VazAuction
