#pragma once

#include <algorithm>
#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/global.hpp"
#include "engine/ref.hpp"
#include "modes/levels/level_records.hpp"

class Player;
class UserProfile;

/// One of the three things that a level asks for, as every screen lists them.
struct LevelObjective {
  enum class Status { pending, complete, failed };

  std::string caption;
  bool isMet = false;
  /// It can fail with any ball, and is complete only after the last one.
  bool isKept = false;

  Status status(bool isMatchOver) const;
};

/// The level that is being played, and how far the player has come.
class LevelBasedManager {
 public:
  static inline engine::Global<LevelBasedManager> instance;

  struct CurrentLevel {
    int currentScore = 0;
    int target = 0;
    int batsmanIndex = 0;
    int runnerIndex = 1;
    std::string bowlerType;
    int wicketsFallen = 0;
    int overs = 0;
    int wicketsAvailable = 10;
    std::string chestId;
  };
  struct ActiveBattingObjectives {
    bool hitBoundary = false;
    bool hitSix = false;
    bool saveWicket = false;
  };
  struct ActiveBowlingObjectives {
    bool SaveBoundary = false;
    bool saveSix = false;
    bool takeWicket = false;
  };

  /// From the first ball of a level until the map is left.
  bool isUserPlayingLevels = false;
  ObjectiveData levelData;
  /// The target was reached, or the summary shows.
  bool matchComplete = false;
  int currentLevelNumber = 1;
  CurrentLevel currentlevel;
  /// None where it could not be read.
  std::optional<LevelAndTrophiesData> trophiesAndLevelData = LevelAndTrophiesData();
  ActiveBattingObjectives activeBattingObjectives;
  ActiveBowlingObjectives activeBowlingObjectives;
  MatchResultRequestForLBQuickMode matchResultRequest;
  /// In the last level that was played to its end.
  int trohpiesEarned = 0;
  // -1: not asked for.
  int noOf4s = -1;
  int noOf6s = -1;
  int noOfWicketsToLose = -1;
  int noOfWicketsTaken = -1;

  /// "level12". False, and nothing changed, where there is none whose sides exist.
  bool GetCurrentLevelData(std::string_view level);
  const ObjectiveData& currentLevelData() const { return levelData; }

  /// With those that stood on the board at the start.
  int totalRuns() const;
  bool isTargetReached() const { return totalRuns() >= currentlevel.target; }
  bool isWon() const { return levelData.isBatting() == isTargetReached(); }
  bool isBoundaryHittingObjectiveComplete() const;
  bool isSixHittingObjectiveComplete() const;
  bool isAllowedWicketObjectiveComplete() const;
  bool isBoundaryDefendObjectiveComplete() const { return !isBoundaryHittingObjectiveComplete(); }
  bool isSixDefendObjectiveComplete() const { return !isSixHittingObjectiveComplete(); }
  bool isWicketTakenObjectiveComplete() const;
  /// `runs`: how many the first one names.
  std::array<LevelObjective, 3> objectives(int runs) const;
  int runsAsked() const { return currentlevel.target - currentlevel.currentScore; }
  int runsLeft() const { return std::max(0, currentlevel.target - totalRuns()); }
  /// "1.3" overs, of the match as it stands.
  std::string oversLeft() const;

  /// After each ball.
  void CheckScore();
  /// The opening bowler: the first of the kind that the level wants.
  engine::Ref<Player> SetBowlerForMatch(const std::vector<engine::Ref<Player>>& bowlers) const;
  /// One for each objective that was met, and none in a lost level.
  int trophiesWon() const;
  void SetCurrentLevelMatchResult();
  /// Keeps which objectives this won level has met, for whoever looks for the missing one.
  void rememberObjectives();

  // The player's progress.
  int maxReachedLevel() const { return trophiesAndLevelData ? trophiesAndLevelData->maxReachedLevel : 0; }
  bool isCleared(int level) const { return level <= maxReachedLevel(); }
  /// Asks the server; opens the map where the player waits for it.
  void GetTrophiesData(bool isSilentCall);
  void UpdateTrophiesFile() const;
  void SetLBquickProfile(const std::shared_ptr<UserProfile>& profile, bool OnLogout);

 private:
  void takeProgress(LevelAndTrophiesData progress, bool isSilentCall);
  void tellFailure(bool isSilentCall);
};

inline LevelBasedManager& levels() { return *LevelBasedManager::instance; }
