#pragma once

#include "auction/auction_manager.hpp"
#include "auction/bid_manager.hpp"
#include "auction/decide_next_pool.hpp"
#include "auction/rules/auto_populate.hpp"
#include "auction/rules/bot_manager.hpp"
#include "auction/rules/general_checking.hpp"
#include "auction/rules/retain_manager.hpp"
#include "auction/rules/rtm_manager.hpp"
#include "auction/rules/skip_bid.hpp"

namespace VazAuction {

/// Holds all rules of an auction, and opens it.
class GameController : public Element {
 public:
  GameController(GameModel& itsModel, GameView& itsView) : Element(itsModel, itsView, *this) {}

  AuctionManager auctionManager{model, view, *this};
  DecideNextPool DecideNext{model, view, *this};
  BidManager bidManager{model, view, *this};
  RetainManager retainManager{model, view, *this};
  GeneralChecking generalChecking{model, view, *this};
  BotManager botManager{model, view, *this};
  RTMManager rTM{model, view, *this};
  SkipBid skipBid{model, view, *this};
  AutoPopulate autoPopulate{model, view, *this};

  /// Who retains whom is settled: the auction opens.
  void DoRetain();
};

}  // namespace VazAuction
