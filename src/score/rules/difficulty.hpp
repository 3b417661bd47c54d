#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/forward.hpp"
#include "engine/json.hpp"

/// How hard the computer plays: chase targets, the user's timing and power, the computer bowler's line and length.
struct Difficulty {
  int index = 0;
  /// "EASY", "MEDIUM" or "HARD"
  std::string text;
  /// Runs per over between which a chase target is drawn.
  float minAI_RR = 0;
  float maxAI_RR = 0;
  float TIMINGBOOST = 1;
  float POWER_BOOST = 1;
  float TARGET_BOOST = 1;
  float maxSameDirPow = 1;
  float minSameDirPow = 0.8f;
  float deltaSameDirPow = 0.05f;
  // How often the computer bowls each length and each line, in percent.
  float AI_chance_York = 0;
  float AI_chance_Full = 0;
  float AI_chance_Good = 0;
  float AI_chance_Short = 0;
  float AI_chance_VShort = 0;
  float AI_chance_Off1 = 0;
  float AI_chance_Off2 = 0;
  float AI_chance_Mid1 = 0;
  float AI_chance_Mid2 = 0;
  float AI_chance_Leg1 = 0;

  static Difficulty EASY, MEDIUM, HARD;
  static std::vector<Difficulty> modes;
  /// Fills `EASY`, `MEDIUM`, `HARD` and `modes`, or puts them back as they were.
  static void initialiseStatic();
  /// New records of EASY, MEDIUM and HARD, which a mode may change.
  static std::vector<Difficulty> getModes();
  /// Does nothing: a record is complete as it is.
  void initialiseParams() {}

  /// The record with this name; EASY if `modes` has none.
  static Difficulty getDifficulty(std::string_view difficultyText, const std::vector<Difficulty>& modes);
  static int getDifficultyIndexFromName(std::string_view difficultyName, const std::vector<Difficulty>& modes);

  /// A run rate drawn between `minAI_RR` and `maxAI_RR`.
  float getAIRunRate() const;
  static float getAIRunRate(std::string_view difficultyText, const GameMode& mode);

  FIELDS(index, text, minAI_RR, maxAI_RR, TIMINGBOOST, POWER_BOOST, TARGET_BOOST, maxSameDirPow, minSameDirPow,
         deltaSameDirPow, AI_chance_York, AI_chance_Full, AI_chance_Good, AI_chance_Short, AI_chance_VShort,
         AI_chance_Off1, AI_chance_Off2, AI_chance_Mid1, AI_chance_Mid2, AI_chance_Leg1)
};
