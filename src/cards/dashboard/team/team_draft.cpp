#include "cards/dashboard/team/team_draft.hpp"

#include <algorithm>
#include <map>

#include "cards/pvp_manager.hpp"

minMaxCriteria::Men menOf(const PlayingXI& eleven) {
  minMaxCriteria::Men men;
  for (const std::string& keyname : eleven.team())
    if (const auto man = PvPManager::getPlayerInfoFromKeyName(keyname)) men.push_back(man);
  return men;
}

std::string roleCounter(const PlayingXI& eleven, std::string_view role) {
  return PlayingXI::counter(eleven.count(role), TeamBuildingCriteria::config.getRoleUpperLimit(role),
                            minMaxCriteria::isRoleOK(menOf(eleven), role));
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
  for (const auto& [men, open] : orders())
    for (const auto& [place, keyname] : std::exchange(open, {}))
      men.insert(men.begin() + static_cast<std::ptrdiff_t>(std::min(place, men.size())), keyname);
  std::vector<std::string> coming;
  for (const std::string& keyname : changed.team())
    if (std::ranges::find(team, keyname) == team.end()) coming.push_back(keyname);
  auto next = coming.begin();
  std::map<std::string, std::string> successors;  // who takes whose place; "" if nobody does
  for (const std::string& keyname : team)
    if (!changed.has(keyname)) successors[keyname] = next == coming.end() ? "" : *next++;

  for (const auto& [men, open] : orders()) {
    for (std::size_t place = 0; place < men.size(); ++place) {
      const auto found = successors.find(men[place]);
      if (found == successors.end()) continue;
      if (found->second.empty()) open.emplace_back(place, men[place]);
      men[place] = found->second;
    }
    std::erase(men, "");
  }
  team.insert(team.end(), next, coming.end());
  if (!changed.has(captain)) captain.clear();
  completeBowlingOrder();
}
