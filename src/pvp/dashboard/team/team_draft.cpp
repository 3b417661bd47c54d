#include "pvp/dashboard/team/team_draft.hpp"

#include <algorithm>
#include <map>

#include "pvp/pvp_manager.hpp"

const TeamBuildingCriteria TeamBuildingCriteria::config;

int TeamBuildingCriteria::getRoleUpperLimit(std::string_view role) const {
  if (role == PvPPlayerRole::Batsman) return maxBatsman;
  if (role == PvPPlayerRole::Bowler) return maxBowler;
  if (role == PvPPlayerRole::allRounder) return maxAllrounder;
  return role == PvPPlayerRole::wicketkeeper ? maxWK : 0;
}

int TeamBuildingCriteria::getRoleLowerLimit(std::string_view role) const {
  if (role == PvPPlayerRole::Batsman) return minBatsman;
  if (role == PvPPlayerRole::Bowler) return minBowler;
  if (role == PvPPlayerRole::allRounder) return minAllrounder;
  return role == PvPPlayerRole::wicketkeeper ? minWK : 0;
}

std::string TeamBuildingCriteria::counter(const PlayingXI& eleven, std::string_view role) {
  const int count = eleven.count(role), most = config.getRoleUpperLimit(role);
  const bool isWithin = count >= config.getRoleLowerLimit(role) && count <= most;
  return PlayingXI::counter(count, most, isWithin);
}

TeamDraft::TeamDraft(const Strategy& saved) : bowlingOrder(saved.bowlingOrder) {
  const PlayingXI known(saved);
  team = known.team();
  captain = known.captain;
  completeBowlingOrder();
}

PlayingXI TeamDraft::eleven() const {
  Strategy now;
  now.team = team;
  now.captain = captain;
  now.bowlingOrder = bowlingOrder;
  return PlayingXI(now);
}

void TeamDraft::take(const PlayingXI& changed) {
  std::vector<std::string> coming;
  for (const std::string& keyname : changed.team())
    if (std::ranges::find(team, keyname) == team.end()) coming.push_back(keyname);
  auto next = coming.begin();
  std::map<std::string, std::string> successors;  // "" where nobody follows
  for (const std::string& keyname : team)
    if (!changed.has(keyname)) successors[keyname] = next == coming.end() ? "" : *next++;

  for (std::vector<std::string>* order : {&team, &bowlingOrder}) {
    for (std::string& keyname : *order)
      if (const auto found = successors.find(keyname); found != successors.end()) keyname = found->second;
    std::erase(*order, "");
  }
  team.insert(team.end(), next, coming.end());
  if (!changed.has(captain)) captain.clear();
  completeBowlingOrder();
}

void TeamDraft::completeBowlingOrder() { bowlingOrder = eleven().strategy().bowlingOrder; }

Strategy TeamDraft::strategy() const { return eleven().strategy(); }
