#pragma once

#include <vector>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Bids for the nine franchises that the user does not play.
class BotManager : public Element {
 public:
  using Element::Element;

  /// A new turn.
  void ResetList() { ExcludeList.clear(); }
  /// A bid stands: they take their time before the next one.
  void restart();
  void passSecond();
  /// One of them bids, if any wants to and can.
  void CheckBotAI();
  /// The old franchise of the player on offer says whether it matches the bid.
  void DecideRTm();

 private:
  /// Who was drawn while he led is out for the turn.
  std::vector<const Franchise*> ExcludeList;
  /// Seconds until they think of a bid, and one more.
  int CheckInterval = 0;
};

}  // namespace VazAuction
