#pragma once

#include <functional>
#include <string_view>

namespace VazAuction {

struct Franchise;

/// Called once by who has shown something, when it is over. The auction waits for it; where the turn has been ended
/// meanwhile, it does nothing.
using Over = std::function<void()>;

/// What is seen and heard of a turn. Each call ends whatever was shown before it. This is the room of an auction that
/// nobody watches: everything is over at once. What a call is about stands in the `GameModel`.
class Room {
 public:
  virtual ~Room() = default;

  /// A new auction opens: the flight through the room and the welcome.
  virtual void PlayCutScene(Over over) { over(); }
  /// `CurrentSelectedPlayer` is read out.
  virtual void ReadingForNextPlayer(Over over) { over(); }
  /// Bids are open. Nobody waits for this one.
  virtual void askForBid() {}
  /// Somebody bids `NextBidVal`. It stands once this is over; `CurrentBidder` is null until the first one does.
  virtual void PlayBid(const Franchise& /*team*/, Over over) { over(); }
  /// The player's old franchise is asked for its answer, which a bot gives when this is over.
  virtual void AskForRTM(Over over) { over(); }
  /// It matches the bid, and is `CurrentBidder` now.
  virtual void ResponseForRTM(Over over) { over(); }
  /// It would, but may not; the sale goes on.
  virtual void noRtm() {}
  /// The hammer falls for `CurrentBidder`, who celebrates.
  virtual void FinalGive(Over over) { over(); }
  /// The turn was cut short.
  virtual void stop() {}
};

/// What the auction tells the user, and asks him. These are the screens of an auction that nobody watches.
class Screens {
 public:
  virtual ~Screens() = default;

  /// A new pool is on offer; it is over when the user closes the list.
  virtual void ShowPool(Over over) { over(); }
  /// All pools are through: the user's squad, from which `GetkeyNames` leads on.
  virtual void ShowTeamPanel() {}
  /// His bid is refused.
  virtual void ShowFromalAlert(std::string_view /*message*/) {}
  /// A question; `confirmed` is for its "yes".
  virtual void ShowGenericAlert(std::string_view /*message*/, std::function<void()> /*confirmed*/) {}
  /// The same, about his squad.
  virtual void ShowSpecialAlert(std::string_view /*message*/, std::function<void()> /*confirmed*/) {}
  /// A notice that goes by itself.
  virtual void ShowAlert(std::string_view /*message*/) {}
};

/// Where the rules meet room and screens.
struct GameView {
  Room* room;
  Screens* screens;

  /// With nobody there.
  GameView();
};

}  // namespace VazAuction
