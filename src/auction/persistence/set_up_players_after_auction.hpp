#pragma once

#include <string_view>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Closes an auction: whoever can field a side goes on to the league with it.
class SetUpPlayersAfterAuction : public Element {
 public:
  using Element::Element;

  /// The user wants to play. Where his squad lacks somebody, he is offered whom nobody has bought.
  void GetkeyNames();
  /// He takes the offer.
  void ShowUnsold();

 private:
  /// The bots take whom they still need, for nothing.
  void completeBots();
  void handOver();
};

}  // namespace VazAuction
