#pragma once

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// The right to match: the player's old franchise may take him at the highest bid, for one of its cards.
class RTMManager : public Element {
 public:
  using Element::Element;

  /// Asks the player's old franchise after the bids are closed. False where there is no franchise to ask.
  bool ask();
  /// True while the user is asked. There is no time limit.
  bool isAskingUser() const;
  /// Takes the answer of a franchise. Ignored unless that franchise is being asked.
  void answer(const Franchise& team, bool matches);
  /// True if the player's old franchise wanted to match the bid but was not allowed to.
  bool wasRefused(const DataHolder& player) const { return refused_ == &player; }

 private:
  const DataHolder* refused_ = nullptr;
};

}  // namespace VazAuction
