#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "economy/store/store_item.hpp"
#include "engine/json.hpp"

/// The configuration of one offline tournament.
struct TournamentConfig {
  /// "vaz_new" and "bbl" are leagues of clubs, which have their own bracket.
  engine::json::Text type;
  /// The name that is shown. It also identifies format, save, price, reward and trophy.
  engine::json::Text name;
  engine::json::Text imageName;
  /// "International" or "Domestic"
  engine::json::Text leagueType;
  engine::json::Text description;
  /// Shown while the tournament is locked.
  engine::json::Text unlockedDescription;
  bool lockedUnlockedStatus = false;
  int numberOfGroups = 0;
  int pairMatchCount = 0;
  int noOfStages = 0;
  /// How often the user may repeat a lost match. Each time costs a video.
  int tourPlayAgainCount = 0;
  int matchesNumber = 0;
  /// The numbers of overs that the user can choose from.
  std::vector<int> overLimit;
  std::vector<std::string> teamsName;
  std::vector<std::string> availableTeams;
  std::vector<std::string> mandatoryTeams;
  FIELDS(type, name, imageName, leagueType, description, unlockedDescription, lockedUnlockedStatus, numberOfGroups,
         pairMatchCount, noOfStages, tourPlayAgainCount, matchesNumber, overLimit, teamsName, availableTeams,
         mandatoryTeams)

  /// The price for unlocking the tournament. It comes from the economy, not from this configuration.
  UnlockItemData unlockConfigData;

  static constexpr std::string_view kAuctionLeague = "KOVA T20 LEAGUE";

  /// True if there is a format of this name, and it allows these sides and overs.
  bool isPlayable() const;
};

/// A side's code as the player reads it: "CSK" for "CSK_A", which is how the league after an auction names it.
std::string shownSide(std::string_view code);
