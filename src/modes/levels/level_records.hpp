#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/json.hpp"
#include "engine/ordered_map.hpp"

// The records in which the levels' configuration and the game's server describe the level career.

/// The match situation in which a level begins.
struct StandardLevelData {
  /// Runs that the batting side needs in all, including `currentScore`.
  int target = 0;
  int currentScore = 0;
  int wicketsLost = 0;
  // The objectives; -1 if not asked for. In a bowling level, the player must concede fewer fours and sixes than the
  // first two say.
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

  /// True if there are levels, numbered without a gap, and a match can be made of each.
  bool isPlayable() const;
};

/// How far a player has come.
struct LevelAndTrophiesData {
  /// Number of the last level that was won; 0 if none.
  int maxReachedLevel = 0;
  /// Trophies won in each level, from the first.
  std::vector<int> trophies;
  /// For each level, the objectives met in the best try: one bit each, the first objective lowest. The server does not
  /// know these.
  std::vector<int> objectivesMet;
  FIELDS(maxReachedLevel, trophies, objectivesMet)

  int trophiesOf(int level) const;
  int total() const;
  /// Enters a won level. If it was won before, the better result stays.
  void store(int level, int earned);
  /// The objectives met in the level's best try, a bit for each as in `objectivesMet`; 0 if that is not known.
  int metIn(int level) const;
  void storeMet(int level, int objectives);
};

struct LBQuickMatchResult {
  int currentLevel = 0;
  int trophies = 0;
  std::string chestId;
  FIELDS(currentLevel, trophies, chestId)
};
/// Tells the server of a won level. `_updateMatchResultAPICall` fills in timestamp and checksum.
struct MatchResultRequestForLBQuickMode {
  LBQuickMatchResult quickMatchResultRequest;
  std::int64_t timestamp = 0;
  std::string checksum;
  FIELDS(quickMatchResultRequest, timestamp, checksum)
};

/// The player's purse after the chest's content was added to it, and the cards of a golden chest.
struct LBQuickChestReward {
  int coins = 0;
  int tickets = 0;
  /// The bag from a golden chest, and its cards as the card mode's server writes them.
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
