#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "economy/store_item.hpp"
#include "engine/json.hpp"

/// An offline tournament, as the configuration offers it.
struct TournamentConfig {
  /// "vaz_new" and "bbl" are leagues of clubs, with a bracket of their own.
  engine::json::Text type;
  /// Also the key of its format, save, price, reward and trophy.
  engine::json::Text name;
  engine::json::Text imageName;
  /// "International" or "Domestic"
  engine::json::Text leagueType;
  engine::json::Text description;
  /// While it is locked.
  engine::json::Text unlockedDescription;
  bool lockedUnlockedStatus = false;
  int numberOfGroups = 0;
  int pairMatchCount = 0;
  int noOfStages = 0;
  /// How often a lost match may be played again, for a video each.
  int tourPlayAgainCount = 0;
  int matchesNumber = 0;
  /// The lengths of a match to choose from.
  std::vector<int> overLimit;
  std::vector<std::string> teamsName;
  std::vector<std::string> availableTeams;
  std::vector<std::string> mandatoryTeams;
  FIELDS(type, name, imageName, leagueType, description, unlockedDescription, lockedUnlockedStatus, numberOfGroups,
         pairMatchCount, noOfStages, tourPlayAgainCount, matchesNumber, overLimit, teamsName, availableTeams,
         mandatoryTeams)

  /// What it costs to unlock it: never part of a configuration, the economy knows it.
  UnlockItemData unlockConfigData;

  static constexpr std::string_view kAuctionLeague = "KOVA T20 LEAGUE";

  /// There is a format of its name, which its sides and overs suit.
  bool isPlayable() const;
};

/// As the player reads it: the sides of the auction league go by "CSK_A".
std::string shownSide(std::string_view code);
