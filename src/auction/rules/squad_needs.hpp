#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "auction/element.hpp"
#include "auction/franchise.hpp"

namespace VazAuction {

/// Knows which players a squad must have for the league: sixteen in all, and a minimum of each role. It keeps places
/// and money of the user's franchise for players that it still needs, and stops the computer from buying too many of
/// them.
class SquadNeeds : public Element {
 public:
  SquadNeeds(GameModel& itsModel, GameView& itsView, GameController& itsController);

  struct Need {
    Role role;
    int least;
    /// The role in words: "a bowler", "bowlers".
    std::string_view one, many;
    /// Tells the user at the end that this role is missing.
    std::string_view warning;
  };
  static constexpr int kLeastPlayers = 16;
  /// In the order in which the user is warned.
  static const std::array<Need, kRoles> kNeeds;

  /// Why this squad cannot play the league; empty where it can.
  static std::string_view whatLacks(const Franchise& team);
  /// True if the squad lacks players of this one's role, or players at all.
  static bool isNeeded(const Franchise& team, const DataHolder& player);

  /// Why the squad could no longer be completed after buying this player for that price; none where it could.
  std::optional<std::string> whyNot(const Franchise& team, const DataHolder& player, Rupees price) const;
  /// True if the user's franchise can complete its squad without this player.
  bool isSpare(const DataHolder& player) const;

 private:
  /// True if enough players are left for the squad, and `purse` pays for them even at the bots' highest prices. `taken`
  /// does not count as left.
  bool canComplete(const Mislenious& squad, Rupees purse, const DataHolder* taken) const;

  /// All players but the marquee ones, the cheapest first.
  const Players cheapest_;
};

}  // namespace VazAuction
