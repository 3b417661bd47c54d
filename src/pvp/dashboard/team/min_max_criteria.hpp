#pragma once

#include <memory>
#include <string_view>
#include <vector>

namespace Kova::Core::Common {
struct PlayerInfo;
}

/// How many of each role an eleven should have. Whether it may play is `PlayingXI`'s to say.
struct TeamBuildingCriteria {
  int minBatsman = 3, maxBatsman = 5;
  int minBowler = 3, maxBowler = 5;
  int minAllrounder = 1, maxAllrounder = 3;
  int minWK = 1, maxWK = 1;

  static const TeamBuildingCriteria config;

  /// 0 for a role that there is not.
  int getRoleUpperLimit(std::string_view role) const;
  int getRoleLowerLimit(std::string_view role) const;
};

/// Holds men against these limits.
struct minMaxCriteria {
  using Men = std::vector<std::shared_ptr<Kova::Core::Common::PlayerInfo>>;

  static int getRoleCount(const Men& men, std::string_view role);
  static bool isRoleOK(const Men& men, std::string_view role);
  static bool isWicketKeeperOK(const Men& men);
  static bool isBatsmanOK(const Men& men);
  static bool isBowlerOK(const Men& men);
  static bool isAllRounderOK(const Men& men);
  /// Counts each role.
  static void checkTeam(const Men& men, int& batsmen, int& bowlers, int& allRounders, int& keepers);
  /// Eleven, and every role within its limits.
  static bool isTeamOk(const Men& men);
};
