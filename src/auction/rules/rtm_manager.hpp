#pragma once

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// The right to match: for one of its cards, the franchise that a player comes from has him at the bid that stands.
class RTMManager : public Element {
 public:
  using Element::Element;

  /// The bids are closed. False where nobody is to be asked.
  bool ask();
  /// The user is asked, and has all the time that he wants.
  bool isAskingUser() const;
  /// Counts once, and only from who is asked.
  void answer(const Franchise& team, bool matches);
  /// The old franchise of this player wanted to match the bid, and could not.
  bool wasRefused(const DataHolder& player) const { return refused_ == &player; }

 private:
  const DataHolder* refused_ = nullptr;
};

}  // namespace VazAuction
