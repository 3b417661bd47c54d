#pragma once

#include <string>
#include <vector>

#include "engine/global.hpp"
#include "engine/json.hpp"

/// One delivery as the contest's server wants it.
struct CashLeagueInningData {
  int runScore = 0;
  bool reachedBoundary = false;
  bool hasBounced = false;
  int scoreTillThisDelivery = 0;
  bool isWicket = false;
  FIELDS(runScore, reachedBoundary, hasBounced, scoreTillThisDelivery, isWicket)
};

/// Owner of the contests. None is being played.
class CashLeagueContestHandler {
 public:
  static inline engine::Global<CashLeagueContestHandler> instance;

  struct Contest {
    std::string campaignName;
    std::string contestName;
    int campaignID = 1;
  };

  bool isZCLModePlaying = false;
  Contest currentSelectedContest;
  std::vector<CashLeagueInningData> inningData;
  std::string inningDataString;
};

/// Counts a contest's score during the match.
class ContestScoreCounter {
 public:
  static inline engine::Global<ContestScoreCounter> instance;

  void Init() {}
  void SetState(const std::string& /*state*/) {}
  void UpdateScore(const auto& /*ballChar*/) {}
};

/// The contests' own loading overlay; there is none.
class ZCLLoadingScreen {
 public:
  static inline ZCLLoadingScreen* instance = nullptr;

  void Hide() {}
};
