#pragma once

#include <array>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "auction/franchise.hpp"
#include "engine/random.hpp"

namespace VazAuction {

/// The steps of a player's turn. Each command works only in some phases and is ignored in all others; a button is
/// enabled while its command works. There is no phase for a pause: it stops game time.
enum class Phase {
  over,      // between two turns
  read,      // the auctioneer reads out the next player
  open,      // bids are taken, and the countdown runs
  bidShown,  // a franchise bids, and the room shows it
  matching,  // the player's old franchise is asked whether it matches the bid
  sale,      // the hammer falls
};

/// All data of an auction.
struct GameModel {
  GameModel();

  // Settings that a designer may change.
  Rupees BalanceOfWallet = 850'000'000;  // money of each franchise at the start
  int OverSeasLimit = 8;
  int BidTime = 15;        // length of the countdown in seconds; the bots need more than 8
  bool BypassRtm = false;  // true: no franchise may match a bid
  int AllowCount = 10;     // how many players a franchise can choose from to retain

  /// All players, in the order of sale.
  std::deque<DataHolder> players;
  /// In the order in which the saves list them.
  std::array<Franchise, 10> VazTeams;
  std::string MyTeam = "MI";
  /// Players whom nobody has bought, in the order of their turns.
  Players AllUnsoldPlayer;

  /// True from the first turn until the squads are handed to the league.
  bool hasBegun = false;

  // The pools of players, and the passes through them.
  /// Players of the pool on offer who are still to come. During a turn the first one is on sale.
  Players CurrentPool;
  static constexpr int kPools = 1 + kRoles * kGrades;
  /// Which pool is on offer, in the order of sale: 0 for the marquee players, then each role from grade A to D. -1
  /// before the first.
  int poolValue = -1;
  /// True in a second pass, which offers the unsold players again.
  bool FromUnsold = false;
  /// True once the first pass is over.
  bool GameOver = false;

  // The turn of the player who is on sale.
  Phase phase = Phase::over;
  DataHolder* CurrentSelectedPlayer = nullptr;
  /// The franchise whose bid stands; null before the first bid.
  Franchise* CurrentBidder = nullptr;
  /// The bid that stands (before the first bid the base price), and what the next one must offer.
  Rupees CurrentBidVal = 0, NextBidVal = 0;
  /// Seconds that are left for a bid.
  int Time = 0;
  /// True after `FastBid` until the next call for bids: the room then hurries.
  bool Skipped = false;

  /// The source of all random decisions. What is only seen uses another one, so that it does not change the auction.
  engine::Random dice;

  /// The franchise with this code, or null.
  Franchise* GetTeams(std::string_view code);
  Franchise& myTeam() { return *GetTeams(MyTeam); }
  /// The nine franchises that the computer plays.
  std::vector<Franchise*> bots();
  /// Empties the squads and restores money and cards, of all franchises but one.
  void ResetAllTeams(std::string_view except = {});

  /// The kind of the pool on offer as shown: "Marquee" (also before the first pool), "BOWLER", or in the second pass
  /// "UNSOLD-BOWLER". Empty between the passes.
  std::string WhichCategory() const;
  /// "A" to "D"; empty for the marquee players.
  std::string_view WhichPool() const;

  /// Adds the player to the squad of `buyer`, who pays the price.
  void sell(DataHolder& player, Franchise& buyer, Rupees price);
  /// Puts the player on the list of the unsold.
  void leaveUnsold(DataHolder& player);
};

}  // namespace VazAuction
