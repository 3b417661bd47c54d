#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/forward.hpp"

/// How many cricketers of each role an eleven should have. These are recommendations: `PlayingXI` decides whether it
/// may play.
struct TeamBuildingCriteria {
  int minBatsman = 3, maxBatsman = 5;
  int minBowler = 3, maxBowler = 5;
  int minAllrounder = 1, maxAllrounder = 3;
  int minWK = 1, maxWK = 1;

  static const TeamBuildingCriteria config;

  /// Returns 0 for an unknown role.
  int getRoleUpperLimit(std::string_view role) const;
  int getRoleLowerLimit(std::string_view role) const;
};

/// Compares an eleven with the limits of `TeamBuildingCriteria`.
struct minMaxCriteria {
  using Men = std::vector<std::shared_ptr<Kova::Core::Common::PlayerInfo>>;

  static int getRoleCount(const Men& men, std::string_view role);
  static bool isRoleOK(const Men& men, std::string_view role);
  static bool isWicketKeeperOK(const Men& men);
  static bool isBatsmanOK(const Men& men);
  static bool isBowlerOK(const Men& men);
  static bool isAllRounderOK(const Men& men);
  /// Counts the cricketers of each role.
  static void checkTeam(const Men& men, int& batsmen, int& bowlers, int& allRounders, int& keepers);
  /// True for eleven men with every role within its limits.
  static bool isTeamOk(const Men& men);
};
