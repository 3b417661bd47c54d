#pragma once

#include <functional>
#include <string_view>

namespace VazAuction {

struct Franchise;

/// The room or a screen calls this once, when it has finished showing a step: the auction waits for it. It does nothing
/// if the turn has ended meanwhile.
using Over = std::function<void()>;

/// Plays a turn in the room, with its sounds. Each call ends whatever was shown before it; the details stand in the
/// `GameModel`. This base class is for an auction that nobody watches: every step is over at once.
class Room {
 public:
  virtual ~Room() = default;

  /// Shows the opening of a new auction: the flight through the room and the welcome.
  virtual void PlayCutScene(Over over) { over(); }
  /// The auctioneer reads out `CurrentSelectedPlayer`.
  virtual void ReadingForNextPlayer(Over over) { over(); }
  /// The auctioneer calls for bids. The auction does not wait for this.
  virtual void askForBid() {}
  /// Shows a franchise bidding `NextBidVal`. The bid counts only when this is over; `CurrentBidder` is null until the
  /// first one counts.
  virtual void PlayBid(const Franchise& /*team*/, Over over) { over(); }
  /// The auctioneer asks the player's old franchise whether it matches the bid. A bot answers when this is over.
  virtual void AskForRTM(Over over) { over(); }
  /// The old franchise matches the bid. It is `CurrentBidder` already.
  virtual void ResponseForRTM(Over over) { over(); }
  /// The hammer falls, and `CurrentBidder` celebrates.
  virtual void FinalGive(Over over) { over(); }
  /// Ends whatever is shown: the turn was cut short.
  virtual void stop() {}
};

/// Shows messages and questions to the user. This base class is for an auction that nobody watches.
class Screens {
 public:
  virtual ~Screens() = default;

  /// Shows the players of a new pool, until the user closes the list.
  virtual void ShowPool(Over over) { over(); }
  /// Shows the user's squad at the end of a pass. From there `GetkeyNames` leads on.
  virtual void ShowTeamPanel() {}
  /// Tells the user why a bid is refused.
  virtual void ShowFromalAlert(std::string_view /*message*/) {}
  /// Asks the user whether a saved auction goes on, and calls `confirmed` if it does. Otherwise a new one is prepared,
  /// or the menu opens.
  virtual void ShowGenericAlert(std::string_view /*message*/, std::function<void()> /*confirmed*/) {}
  /// Asks a question about the user's squad, and calls `confirmed` if the answer is "yes".
  virtual void ShowSpecialAlert(std::string_view /*message*/, std::function<void()> /*confirmed*/) {}
  /// Shows a message that disappears by itself.
  virtual void ShowAlert(std::string_view /*message*/) {}
};

/// The room and the screens that the rules talk to.
struct GameView {
  Room* room;
  Screens* screens;

  /// Begins with a room and screens that show nothing.
  GameView();
};

}  // namespace VazAuction
