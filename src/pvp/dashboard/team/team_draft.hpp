#pragma once

#include <array>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "pvp/card_records.hpp"
#include "pvp/dashboard/team/min_max_criteria.hpp"
#include "pvp/squad/playing_xi.hpp"

/// Those whom the registry knows.
minMaxCriteria::Men menOf(const PlayingXI& eleven);
/// The count of a role over its limit, green where it is within both.
std::string roleCounter(const PlayingXI& eleven, std::string_view role);

/// The saved eleven while the player changes it, with both of its orders. Nothing else knows of it until it is saved.
class TeamDraft {
 public:
  /// In batting order.
  std::vector<std::string> team;
  /// Of those who bowl.
  std::vector<std::string> bowlingOrder;
  /// Empty while there is none.
  std::string captain;

  TeamDraft() = default;
  explicit TeamDraft(const Strategy& saved);

  PlayingXI eleven() const;
  /// Who comes in takes the place of who has gone out, in both orders, also where that was some time ago.
  void take(const PlayingXI& changed);
  Strategy strategy() const;

 private:
  /// All who bowl, once each: first those whose place is known.
  void completeBowlingOrder();

  /// An order, and the places in it that nobody has taken yet, by those who had them.
  struct Order {
    std::vector<std::string>& men;
    std::vector<std::pair<std::size_t, std::string>>& open;
  };
  std::array<Order, 2> orders() { return {{{team, openInTeam}, {bowlingOrder, openInBowling}}}; }
  std::vector<std::pair<std::size_t, std::string>> openInTeam, openInBowling;
};
