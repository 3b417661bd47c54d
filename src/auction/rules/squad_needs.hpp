#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Whom a squad needs to play the league: sixteen players, and so many of each kind. The user's franchise keeps places
/// and money for those whom it still needs, and the computer leaves it enough of them.
class SquadNeeds : public Element {
 public:
  SquadNeeds(GameModel& itsModel, GameView& itsView, GameController& itsController);

  struct Need {
    Role role;
    int least;
    /// "a bowler", and what several of them are called.
    std::string_view one, many;
    /// What the user is told at the end.
    std::string_view warning;
  };
  static constexpr int kLeastPlayers = 16;
  /// In the order in which the user is told.
  static const std::array<Need, kRoles> kNeeds;

  /// Empty for a squad that can play.
  static std::string_view whatLacks(const Franchise& team);
  /// The squad lacks players of his kind, or of any.
  static bool isNeeded(const Franchise& team, const DataHolder& player);

  /// Why the squad could not be completed any more once it has paid that price for him; none where it could.
  std::optional<std::string> whyNot(const Franchise& team, const DataHolder& player, Rupees price) const;
  /// The user's franchise can do without him.
  bool isSpare(const DataHolder& player) const;

 private:
  /// Without the one who is taken enough players are left, and the purse pays for them, whoever bids against it.
  bool canComplete(const Mislenious& squad, Rupees purse, const DataHolder* taken) const;

  /// All who may be offered again.
  const Players cheapest_;
};

}  // namespace VazAuction
