#pragma once

#include <functional>

#include "auction/element.hpp"
#include "auction/game_view.hpp"
#include "engine/ref.hpp"

namespace VazAuction {

enum class Phase;

/// Puts up one player after the other: he is read out, bids come in until the countdown ends, and the hammer falls.
class AuctionManager : public Element, public engine::Target {
 public:
  using Element::Element;

  /// The next turn, or the next pool.
  void GetPlayer();
  /// Countdown and bots count while bids are open. To be called for every second of game time.
  void passSecond();
  /// The bid that was asked for stands, or in a new turn the base price; the next one is asked for.
  void DecideNextBid();
  /// The hammer falls for `CurrentBidder`.
  void SetPlayer();
  /// He has the player, however the game ends from now on.
  void SetPlayerNow();
  /// The room sees it, and the next turn begins.
  void showSale();
  /// Nobody has the player, and the next one comes.
  void Unsold();
  /// The next pool of this pass, or its end.
  void ChangePool();
  /// Leaves the turn, or the list of the pool, without an end: somebody else decides about all who are in the pool.
  void cutShort();

  /// The turn goes on to a phase, and to `next` when what the room shows of it is over. Each step makes those before it
  /// void, so that a turn closes once, whoever speaks last.
  Over enter(Phase phase, std::function<void()> next = {});

 private:
  void GetPlayerNew();
  void closeBids();

  int step_ = 0;
};

}  // namespace VazAuction
