#pragma once

#include "auction/auction_manager.hpp"
#include "auction/bid_manager.hpp"
#include "auction/decide_next_pool.hpp"
#include "auction/persistence/save_data.hpp"
#include "auction/persistence/set_up_players_after_auction.hpp"
#include "auction/persistence/wallet_management.hpp"
#include "auction/rules/auto_populate.hpp"
#include "auction/rules/bot_manager.hpp"
#include "auction/rules/general_checking.hpp"
#include "auction/rules/retain_manager.hpp"
#include "auction/rules/rtm_manager.hpp"
#include "auction/rules/skip_bid.hpp"
#include "auction/rules/squad_needs.hpp"

namespace VazAuction {

/// Holds all rules of an auction, and starts or resumes it.
class GameController : public Element {
 public:
  GameController(GameModel& itsModel, GameView& itsView) : Element(itsModel, itsView, *this) {}

  AuctionManager auctionManager{model, view, *this};
  DecideNextPool DecideNext{model, view, *this};
  BidManager bidManager{model, view, *this};
  SquadNeeds squadNeeds{model, view, *this};
  RetainManager retainManager{model, view, *this};
  GeneralChecking generalChecking{model, view, *this};
  BotManager botManager{model, view, *this};
  RTMManager rTM{model, view, *this};
  SkipBid skipBid{model, view, *this};
  AutoPopulate autoPopulate{model, view, *this};
  SaveData saveData{model, view, *this};
  WalletManagement walletManagement{model, view, *this};
  SetUpPlayersAfterAuction setUpPlayersAfterAuction{model, view, *this};

  /// Starts a new auction in place of the saved one. The user has chosen a franchise, and all retained players are
  /// known.
  void StartingNew();
  /// Opens the auction: the welcome, and then the first pool. An auction without a user starts here.
  void DoRetain();
  /// Continues a saved auction with its next pool. The auctioneer's welcome is left out.
  void goOn();

  void SaveAndQuit();
  /// Deletes the saved auction and the squads won in it, and opens the scene anew.
  void RestartAuction();
};

}  // namespace VazAuction
