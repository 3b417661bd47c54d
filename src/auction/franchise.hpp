#pragma once

#include <array>
#include <string>
#include <vector>

#include "auction/data_holder.hpp"

namespace VazAuction {

using Players = std::vector<DataHolder*>;

/// What a squad consists of.
struct Mislenious {
  int total = 0;
  std::array<int, kCareerLevels> inLevel{};
  std::array<int, kRoles> inRole{}, overseasInRole{};
  /// By role and grade: who was bought, not retained.
  std::array<std::array<int, kGrades>, kRoles> bought{};
  /// A marquee player who comes from another franchise.
  bool hasMarqueeOfOthers = false;

  int of(Role role) const { return inRole[static_cast<std::size_t>(role)]; }
  int overSeas() const { return inLevel[static_cast<std::size_t>(CareerLevel::Overseas)]; }
};

/// One of the ten franchises, at its table in the room.
struct Franchise {
  static constexpr int kCards = 3, kMostPlayers = 23;

  std::string code;
  Rupees BalanceValue = 0;
  /// Right-to-match cards that are left.
  int RetainCard = kCards;
  /// In the order in which they came.
  Players squad;

  Mislenious tally() const;
  bool holds(const DataHolder& player) const;
};

}  // namespace VazAuction
