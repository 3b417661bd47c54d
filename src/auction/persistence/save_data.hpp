#pragma once

#include <optional>
#include <string>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Saves a user's auction after every turn, so that it can be resumed however the game ends. Nothing is saved before
/// `CheckResumeStat` has named the user.
class SaveData : public Element {
 public:
  using Element::Element;

  /// Names the user whom the auction belongs to, and offers to resume a saved one.
  void CheckResumeStat(const std::string& user);
  /// Loads the saved auction and continues it.
  void Resume();
  /// Saves squads, money, cards, coins and the unsold players, and marks the auction as unfinished.
  void saveDataNow() const;

  /// Marks a new auction as the saved one, in place of the old.
  void startAnew() const;
  /// Marks the auction as finished. To be saved together with the squads that the league takes over.
  void close() const;
  /// Deletes the user's auction, and the squads won in it.
  void forget() const;
  /// Moves a guest's auction and squads to the account that the guest has signed in to. False where the guest has none,
  /// or the account has its own.
  static bool takeOver(const std::string& guest, const std::string& player);

 private:
  /// The auction's own record of a player read from a file; null where the player is no longer for sale, or was read
  /// before.
  DataHolder* known(const DataHolder& saved);

  std::optional<std::string> userId_;
};

}  // namespace VazAuction
