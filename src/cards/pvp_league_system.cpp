#include "cards/pvp_league_system.hpp"

#include <algorithm>

#include "core/debugging/my_debug.hpp"
#include "core/player/game_profile_manager.hpp"
#include "engine/at.hpp"
#include "engine/look_up.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"

namespace {

std::string keyOf(const std::string& userId) { return "LeagueData" + userId; }

/// Checks that a league's name contains no path, because it is also the name of its picture.
bool namesNoPath(const League& league) {
  return league.name.find_first_of("/\\") == std::string::npos && league.name.find("..") == std::string::npos;
}

}  // namespace

int PvPLeagueSystem::GetLeagueIndex(std::string_view name) const {
  return engine::indexOf(allLeagues, name, &League::name, 0);
}

bool PvPLeagueSystem::has(std::string_view leagueName) const {
  return std::ranges::find(allLeagues, leagueName, &League::name) != allLeagues.end();
}

League PvPLeagueSystem::getLeague(std::string_view leagueName) const {
  const auto found = std::ranges::find(allLeagues.rbegin(), allLeagues.rend(), leagueName, &League::name);
  if (found != allLeagues.rend()) return *found;
  MyDebug::logError("League name is NOT correct , returnign empty object ");
  return {};
}

void PvPLeagueSystem::takeLeagues(const LeagueInfo& info) {
  allLeagues = info.leagues;
  std::erase_if(allLeagues, [](const League& league) { return !namesNoPath(league); });
  currentLeague = getLeague(info.curentLeagueName);
}

void PvPLeagueSystem::SetLeague(std::string_view leagueName) {
  if (!has(leagueName)) return MyDebug::logError("There is no league " + std::string(leagueName));
  const int reached = GetLeagueIndex(leagueName);
  for (int i = 0; i < static_cast<int>(allLeagues.size()); ++i) engine::at(allLeagues, i).isUnlocked = i <= reached;
  currentLeague = getLeague(leagueName);
  MyDebug::_log("PvPManager.instance.ls.currentLeague::::::::", currentLeague.name);
  store();
}

void PvPLeagueSystem::store() const {
  engine::preferences::set(keyOf(GameProfileManager::currentUserId()), engine::json::write(*this));
}

std::string PvPLeagueSystem::storedLeagueOf(const std::string& userId) {
  const auto stored = engine::json::read<PvPLeagueSystem>(engine::preferences::getText(keyOf(userId)));
  return stored ? std::string(stored->currentLeague.name) : "";
}

std::string PvPLeagueSystem::titleOf(std::string_view leagueName) {
  return engine::text::replaced(engine::text::replaced(leagueName, "Shri Lanka", "Sri Lanka"), "  ", " ");
}

int PvPLeagueExtension::GetLeagueID(int stars) {
  constexpr int kFirst = 500, kBand = 400, kLast = 10;
  return stars < kFirst ? 0 : std::min(1 + (stars - kFirst) / kBand, kLast);
}
