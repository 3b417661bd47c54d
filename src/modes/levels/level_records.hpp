#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"
#include "engine/ordered_map.hpp"

// What the levels' configuration and the game's server say of the level career.

/// A match situation, ready to be played on.
struct StandardLevelData {
  /// Runs to reach, `currentScore` among them.
  int target = 0;
  int currentScore = 0;
  int wicketsLost = 0;
  // -1: not asked for. In a bowling level the first two are the limits of what may be conceded.
  int noOf4s = -1;
  int noOf6s = -1;
  int allowedWicketToLose = -1;
  int wicketToTake = -1;
  /// Wickets that the batting side may lose from here on.
  int wicketsAvailable = 0;
  int overs = 0;
  std::string difficulty;
  // Codes of the sides.
  std::string yourTeam;
  std::string oppoTeam;
  // Places in the batting order.
  int batsmanIndex = 0;
  int runnerIndex = 1;
  /// "Spin", "Medium" or "Fast"
  std::string bowlerType;

  FIELDS(target, currentScore, wicketsLost, noOf4s, noOf6s, allowedWicketToLose, wicketToTake, wicketsAvailable, overs,
         difficulty, yourTeam, oppoTeam, batsmanIndex, runnerIndex, bowlerType)
};

struct ObjectiveData {
  std::string objectiveId;
  /// "BATTING"; everything else is a bowling level.
  std::string mode;
  /// "gld_1", "slvr_2", "brnz_3", or empty for none.
  engine::json::Text chestId;
  StandardLevelData objectiveDefinition;
  FIELDS(objectiveId, mode, chestId, objectiveDefinition)

  bool isBatting() const { return mode == "BATTING"; }
};

/// All levels, by name: "level1", "level2" and so on.
struct Objectives {
  std::string configVersion;
  engine::OrderedMap<std::string, ObjectiveData> Objective;
  FIELDS(configVersion, Objective)

  /// There are levels, none is missing among them, and a match can be made of each.
  bool isPlayable() const;
};

/// How far a player has come.
struct LevelAndTrophiesData {
  /// 0: none won yet.
  int maxReachedLevel = 0;
  /// Of each level, from the first.
  std::vector<int> trophies;
  /// The objectives that brought them, as bits from the lowest. The server does not know them.
  std::vector<int> objectivesMet;
  FIELDS(maxReachedLevel, trophies, objectivesMet)

  int trophiesOf(int level) const;
  int total() const;
  /// Keeps the better result of a level that was won before.
  void store(int level, int earned);
  /// The bits of the objectives that the best try has met; none where nobody knows them any more.
  int metIn(int level) const;
  void storeMet(int level, int objectives);
};

struct LBQuickMatchResult {
  int currentLevel = 0;
  int trophies = 0;
  std::string chestId;
  FIELDS(currentLevel, trophies, chestId)
};
/// A level that was won. The request itself fills in the last two.
struct MatchResultRequestForLBQuickMode {
  LBQuickMatchResult quickMatchResultRequest;
  std::int64_t timestamp = 0;
  std::string checksum;
  FIELDS(quickMatchResultRequest, timestamp, checksum)
};

/// The purse as it is with the chest's content in it.
struct LBQuickChestReward {
  int coins = 0;
  int tickets = 0;
  /// Out of a golden chest: a bag, and its cards as the card mode's server writes them.
  std::string bagId;
  engine::json::Value acquiredCards;
  FIELDS(coins, tickets, bagId, acquiredCards)
};
struct LBQuickMatchReward {
  bool rewardAvailable = false;
  LBQuickChestReward reward;
  FIELDS(rewardAvailable, reward)
};
struct LBQuickMatchResultResponse {
  LBQuickMatchReward matchReward;
  FIELDS(matchReward)
};
