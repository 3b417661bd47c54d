#pragma once

#include <array>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "cards/card_records.hpp"
#include "cards/dashboard/team/min_max_criteria.hpp"
#include "cards/squad/playing_xi.hpp"

/// The cricketers of the eleven, without those whom the registry does not know.
minMaxCriteria::Men menOf(const PlayingXI& eleven);
/// The text for the number of players in a role, like "3/5". It is green if the number is within the role's limits.
std::string roleCounter(const PlayingXI& eleven, std::string_view role);

/// A copy of the saved eleven that the player changes, with its batting and bowling order. Nothing else sees the
/// changes until they are saved.
class TeamDraft {
 public:
  /// In batting order.
  std::vector<std::string> team;
  /// Only those who bowl.
  std::vector<std::string> bowlingOrder;
  /// Empty if no captain is chosen.
  std::string captain;

  TeamDraft() = default;
  explicit TeamDraft(const Strategy& saved);

  PlayingXI eleven() const;
  /// Takes over which men play. A newcomer gets the place of the one who left, in both orders, even if that was in an
  /// earlier change.
  void take(const PlayingXI& changed);
  Strategy strategy() const { return eleven().strategy(); }

 private:
  /// Makes the bowling order hold everybody who bowls, once each. Those who had a place in it keep it.
  void completeBowlingOrder() { bowlingOrder = eleven().strategy().bowlingOrder; }

  /// An order, and its places that have become free: the index, and who stood there.
  struct Order {
    std::vector<std::string>& men;
    std::vector<std::pair<std::size_t, std::string>>& open;
  };
  std::array<Order, 2> orders() { return {{{team, openInTeam}, {bowlingOrder, openInBowling}}}; }
  std::vector<std::pair<std::size_t, std::string>> openInTeam, openInBowling;
};
