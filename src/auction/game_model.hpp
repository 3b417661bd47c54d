#pragma once

#include <array>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "auction/franchise.hpp"
#include "engine/random.hpp"

namespace VazAuction {

/// Where the turn of a player is. Each command is accepted in its own phases and ignored in all others; a control is
/// to be enabled while its command is accepted. Pauses are no phases: they hold game time.
enum class Phase {
  over,      // between two turns
  read,      // the auctioneer reads out who comes up
  open,      // bids are taken, and the countdown runs
  bidShown,  // somebody bids
  matching,  // his old franchise is asked whether it matches the bid
  sale,      // the hammer falls
};

/// All that is known of an auction.
struct GameModel {
  GameModel();

  // What a designer may change.
  Rupees BalanceOfWallet = 850'000'000;  // of each franchise at first
  int OverSeasLimit = 8;
  int BidTime = 15;        // of the countdown, in seconds; the bots need more than 8
  bool BypassRtm = false;  // nobody may match
  int AllowCount = 10;     // who may be retained, of each franchise

  /// Everybody, in the order of sale.
  std::deque<DataHolder> players;
  /// In the order of the saves.
  std::array<Franchise, 10> VazTeams;
  std::string MyTeam = "MI";
  /// Whom nobody has bought, in the order of their turns.
  Players AllUnsoldPlayer;

  /// From the first turn on, until the league has the squads.
  bool hasBegun = false;

  // The pools.
  /// Who is still to come of the pool on offer; in a turn, its player is the first.
  Players CurrentPool;
  static constexpr int kPools = 1 + kRoles * kGrades;
  /// Its place in the order of sale: 0 for the marquee players, then each role from grade A to D. -1 before the first.
  int poolValue = -1;
  /// The second pass: the unsold players are offered again.
  bool FromUnsold = false;
  /// The first pass is over.
  bool GameOver = false;

  // The turn.
  Phase phase = Phase::over;
  DataHolder* CurrentSelectedPlayer = nullptr;
  /// Whose bid stands; null before the first.
  Franchise* CurrentBidder = nullptr;
  /// The bid that stands, or the base price; and what the next one must pay.
  Rupees CurrentBidVal = 0, NextBidVal = 0;
  /// Seconds that are left for a bid.
  int Time = 0;
  /// Somebody cut a turn short, and wants the next one without a tour of the room.
  bool Skipped = false;

  /// Of all that the rules draw, so that looks do not change an auction.
  engine::Random dice;

  /// Null for any other code.
  Franchise* GetTeams(std::string_view code);
  Franchise& myTeam() { return *GetTeams(MyTeam); }
  /// The nine that the computer plays.
  std::vector<Franchise*> bots();
  /// All but one start anew: nobody in the squad, a full purse, all cards.
  void ResetAllTeams(std::string_view except = {});

  /// "Marquee" also before the first pool, a role as "BOWLER", or in the second pass "UNSOLD-BOWLER"; empty between the
  /// passes.
  std::string WhichCategory() const;
  /// "A" to "D"; empty for the marquee players.
  std::string_view WhichPool() const;

  /// He joins the squad of `buyer`, who pays the price.
  void sell(DataHolder& player, Franchise& buyer, Rupees price);
  /// His turn ends, and nobody has him.
  void leaveUnsold(DataHolder& player);
};

}  // namespace VazAuction
