#pragma once

#include <stdexcept>

#include "core/core_services.hpp"
#include "match/match.hpp"
#include "teams/all_team_data.hpp"
#include "teams/team_services.hpp"

/// All that lives beside the scenes.
inline void startServices() {
  CoreServices::ensure();
  TeamServices::ensure();
  Match::ensure();
}

/// India against Australia, as a menu hands it to the match's scene.
inline Match& newMatch(const std::shared_ptr<GameMode>& mode, Mode kind, int overs,
                       std::string_view difficulty = "EASY") {
  startServices();
  Match& match = *Match::mmd;
  match.yourTeam = AllTeamData::atd->getTeamFromShortName("IND");
  match.opponentTeam = AllTeamData::atd->getTeamFromShortName("AUS");
  if (!match.chooseRules(mode, kind, overs, difficulty)) throw std::invalid_argument("there is no such match");
  return match;
}
