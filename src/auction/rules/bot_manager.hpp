#pragma once

#include <vector>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Bids for the nine franchises that the user does not play.
class BotManager : public Element {
 public:
  using Element::Element;

  /// Forgets which bots have left the bidding. To be called for each new player.
  void ResetList() { ExcludeList.clear(); }
  /// Starts the bots' time to think again, after a bid.
  void restart() { CheckInterval = 9; }
  void passSecond();
  /// Lets one of the bots bid, if any wants to and can.
  void CheckBotAI();
  /// Answers for a bot whether it matches the bid for its old player.
  void DecideRTm();

 private:
  /// Bots that bid no more for this player: they were drawn to bid while their own bid led.
  std::vector<const Franchise*> ExcludeList;
  /// Seconds until the bots decide about a bid, plus one.
  int CheckInterval = 0;
};

}  // namespace VazAuction
