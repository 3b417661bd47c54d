#pragma once

#include <string>
#include <string_view>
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
  /// Who comes in takes the place of who goes out, in both orders.
  void take(const PlayingXI& changed);
  Strategy strategy() const;

 private:
  /// All who bowl, once each: first those whose place is known.
  void completeBowlingOrder();
};
