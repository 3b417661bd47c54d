#pragma once

#include <string>
#include <vector>

#include "engine/global.hpp"
#include "engine/json.hpp"

/// What the remote configuration says about one offline tournament.
struct TournamentConfig {
  engine::json::Text type;
  engine::json::Text name;
  engine::json::Text imageName;
  engine::json::Text leagueType;
  engine::json::Text description;
  engine::json::Text unlockedDescription;
  bool lockedUnlockedStatus = false;
  int numberOfGroups = 0;
  int pairMatchCount = 0;
  int noOfStages = 0;
  int tourPlayAgainCount = 0;
  int matchesNumber = 0;
  std::vector<int> overLimit;
  std::vector<std::string> teamsName;
  std::vector<std::string> availableTeams;
  std::vector<std::string> mandatoryTeams;
  FIELDS(type, name, imageName, leagueType, description, unlockedDescription, lockedUnlockedStatus, numberOfGroups,
         pairMatchCount, noOfStages, tourPlayAgainCount, matchesNumber, overLimit, teamsName, availableTeams,
         mandatoryTeams)
};

namespace Kova::Tournament {

/// A tournament in progress.
class TournamentBase {
 public:
  std::string tournamentName;
  std::string tournamentType;
  std::vector<int> oversLimit;

  bool IsVAZOrBBL() const { return tournamentType == "vaz" || tournamentType == "vaz_new" || tournamentType == "bbl"; }
};

}  // namespace Kova::Tournament

/// Owner of the offline tournaments. None is configured or in progress.
class TournamentHandler {
 public:
  static inline engine::Global<TournamentHandler> instance;

  bool isTournamentModeActive = false;
  Kova::Tournament::TournamentBase* currentTournament = nullptr;
  std::vector<TournamentConfig> allTournamentsConfig;

  std::vector<TournamentConfig> GetTournamentDataFromConfig() { return allTournamentsConfig; }
  TournamentConfig GetAuctionDataFromConfig() const { return {}; }
};
