#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Keeps the auction of a user after every turn, so that he finds it again however the game ends. Nothing is kept
/// before a user is named.
class SaveData : public Element {
 public:
  using Element::Element;

  /// The auction is his. He is asked whether he goes on with one that he has not finished.
  void CheckResumeStat(const std::string& user);
  /// Takes the saved one up and goes on there.
  void Resume();
  /// Squads, purses, cards, coins and the unsold, and that there is something to resume.
  void saveDataNow() const;

  /// A new auction takes the place of the saved one.
  void startAnew() const;
  /// The league has the squads. Belongs together with what keeps them there.
  void close() const;
  /// As if he had never been to an auction, nor won squads there.
  void forget() const;
  /// A guest has signed in, and keeps his auction and the squads that he has won there; false where he had none, or the
  /// player has his own.
  static bool takeOver(const std::string& guest, const std::string& player);

 private:
  /// The record of somebody who was read from a file; null where he is not for sale any more, or has been read before.
  DataHolder* known(const DataHolder& saved);

  std::optional<std::string> userId_;
};

}  // namespace VazAuction
