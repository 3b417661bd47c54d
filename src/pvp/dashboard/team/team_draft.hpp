#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "pvp/card_records.hpp"
#include "pvp/squad/playing_xi.hpp"

/// How many of each role an eleven should have. They colour the counters; whether it may play is `PlayingXI`'s to say.
struct TeamBuildingCriteria {
  int minBatsman = 3, maxBatsman = 5;
  int minBowler = 3, maxBowler = 5;
  int minAllrounder = 1, maxAllrounder = 3;
  int minWK = 1, maxWK = 1;

  static const TeamBuildingCriteria config;

  /// 0 for a role that there is not.
  int getRoleUpperLimit(std::string_view role) const;
  int getRoleLowerLimit(std::string_view role) const;
  /// The count of a role over its limit, green where it is within both.
  static std::string counter(const PlayingXI& eleven, std::string_view role);
};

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
