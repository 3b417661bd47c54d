#pragma once

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Ends the auction and hands the squads to the league.
class SetUpPlayersAfterAuction : public Element {
 public:
  using Element::Element;

  /// Ends the auction and opens the league. If the user's squad lacks players, it offers the unsold ones instead.
  void GetkeyNames();
  /// Offers the unsold players in a second pass.
  void ShowUnsold();

 private:
  /// Gives the bots the unsold players whom they still need, for free.
  void completeBots();
  void handOver();
};

}  // namespace VazAuction
