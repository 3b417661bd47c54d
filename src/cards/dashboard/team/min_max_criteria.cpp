#include "cards/dashboard/team/min_max_criteria.hpp"

#include <algorithm>

#include "cards/card_records.hpp"
#include "core/debugging/my_debug.hpp"
#include "teams/player_info.hpp"

using Role = PvPPlayerRole;

const TeamBuildingCriteria TeamBuildingCriteria::config;

int TeamBuildingCriteria::getRoleUpperLimit(std::string_view role) const {
  if (role == Role::Batsman) return maxBatsman;
  if (role == Role::Bowler) return maxBowler;
  if (role == Role::allRounder) return maxAllrounder;
  return role == Role::wicketkeeper ? maxWK : 0;
}

int TeamBuildingCriteria::getRoleLowerLimit(std::string_view role) const {
  if (role == Role::Batsman) return minBatsman;
  if (role == Role::Bowler) return minBowler;
  if (role == Role::allRounder) return minAllrounder;
  return role == Role::wicketkeeper ? minWK : 0;
}

int minMaxCriteria::getRoleCount(const Men& men, std::string_view role) {
  return static_cast<int>(std::ranges::count_if(men, [role](const auto& man) { return man && man->role == role; }));
}

bool minMaxCriteria::isRoleOK(const Men& men, std::string_view role) {
  const TeamBuildingCriteria& limits = TeamBuildingCriteria::config;
  const int count = getRoleCount(men, role);
  return count >= limits.getRoleLowerLimit(role) && count <= limits.getRoleUpperLimit(role);
}
bool minMaxCriteria::isWicketKeeperOK(const Men& men) { return isRoleOK(men, Role::wicketkeeper); }
bool minMaxCriteria::isBatsmanOK(const Men& men) { return isRoleOK(men, Role::Batsman); }
bool minMaxCriteria::isBowlerOK(const Men& men) { return isRoleOK(men, Role::Bowler); }
bool minMaxCriteria::isAllRounderOK(const Men& men) { return isRoleOK(men, Role::allRounder); }

void minMaxCriteria::checkTeam(const Men& men, int& batsmen, int& bowlers, int& allRounders, int& keepers) {
  MyDebug::_log("minMaxCriteria:checkTeam()");
  batsmen = getRoleCount(men, Role::Batsman);
  bowlers = getRoleCount(men, Role::Bowler);
  allRounders = getRoleCount(men, Role::allRounder);
  keepers = getRoleCount(men, Role::wicketkeeper);
}

bool minMaxCriteria::isTeamOk(const Men& men) {
  return men.size() == Strategy::kEleven && isBatsmanOK(men) && isBowlerOK(men) && isAllRounderOK(men) &&
         isWicketKeeperOK(men);
}
