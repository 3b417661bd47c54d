#pragma once

#include <string>
#include <vector>

#include "engine/global.hpp"

/// State of the level career. No level is being played.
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
  };
  struct LevelAndTrophiesData {
    int maxReachedLevel = 0;
    std::vector<int> trophies;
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

  bool matchComplete = false;
  int currentLevelNumber = 1;
  CurrentLevel currentlevel;
  LevelAndTrophiesData trophiesAndLevelData;
  ActiveBattingObjectives activeBattingObjectives;
  ActiveBowlingObjectives activeBowlingObjectives;
  // -1: not asked for.
  int noOf4s = -1;
  int noOf6s = -1;
  int noOfWicketsToLose = -1;
  int noOfWicketsTaken = -1;

  int totalRuns() const { return currentlevel.currentScore; }
  bool isBoundaryHittingObjectiveComplete() const { return false; }
  bool isSixHittingObjectiveComplete() const { return false; }
  bool isAllowedWicketObjectiveComplete() const { return false; }
  bool isBoundaryDefendObjectiveComplete() const { return false; }
  bool isSixDefendObjectiveComplete() const { return false; }
  bool isWicketTakenObjectiveComplete() const { return false; }

  void CheckScore() {}
  /// The opening bowler.
  template <class Bowler>
  Bowler SetBowlerForMatch(const std::vector<Bowler>& bowlers) const {
    return bowlers.front();
  }
  void SetLBquickProfile(const auto& /*profile*/, bool /*onLogout*/) {}
};

/// Owner of the objectives of the levels. Nothing is fetched yet.
class LevelBasedQuickModeConfig {
 public:
  static inline engine::Global<LevelBasedQuickModeConfig> instance;

  std::string GetCurrentConfigVersion() const { return {}; }
  void RefreshData(const std::string& /*version*/) {}
};

/// Energy that a level costs.
class LevelModeEnergyHandler {
 public:
  static inline engine::Global<LevelModeEnergyHandler> instance;

  int currentEnergy = 0;

  void UpdateEnergyTimer() {}
};
