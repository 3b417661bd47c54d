#pragma once

#include <string_view>
#include <vector>

#include "pvp/card_records.hpp"

/// The ladder of leagues, the lowest first, and the one in which the player stands.
class PvPLeagueSystem {
 public:
  League currentLeague;
  std::vector<League> allLeagues;
  FIELDS(currentLeague, allLeagues)

  /// 0 for a name that is on no league.
  int GetLeagueIndex(std::string_view name) const;
  /// An empty one for a name that is on no league.
  League getLeague(std::string_view leagueName) const;
  bool has(std::string_view leagueName) const;

  void takeLeagues(const LeagueInfo& info);
  /// He has come to this league, from below or from above; those beyond it are locked.
  void SetLeague(std::string_view leagueName);
  /// Under the player's name, for whoever reads his preferences.
  void store() const;
};

struct PvPLeagueExtension {
  /// By fixed bands of stars, which are not those of the ladder.
  static int GetLeagueID(int stars);
};
