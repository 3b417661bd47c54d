#pragma once

#include "core/config/config.hpp"

/// How a match is umpired and fielded, and how much easier it is at first.
struct MatchConfig : Config<MatchConfig> {
  // Multipliers that make a player's first matches easier: while he has won no match, one match, or more.
  float NoWin_TIMINGBOOST = 0.8f;
  float OneWin_TIMINGBOOST = 0.9f;
  float Normal_TIMINGBOOST = 1;
  float NoWin_POWER_BOOST = 1.3f;
  float OneWin_POWER_BOOST = 1.2f;
  float Normal_POWER_BOOST = 1;
  float NoWin_TARGET_BOOST = 0.6f;
  float OneWin_TARGET_BOOST = 0.8f;
  float Normal_TARGET_BOOST = 1;
  float easeOffAfterOvers = 20;
  float easeOffRRMultiplier = 0.3f;
  bool disableBowlingAI = false;
  float rainProbability = 1;

  bool newDRSenabled = true;
  float umpireDecisionAccuracy = 0.99f;
  float aiDrsCallChance = 1;
  float lbwPitchInLineLeniency = 0.01f;
  float lbwWicketHitLeniency = 0.001f;
  float lbwImpactPositionLeniency = 0.01f;

  float directHitChance = 0.15f;
  float innerCircleRadiusForFielding = 25;
  float runoutBuffer = 0.5f;
  float missedCatchChance = 0.1f;
  bool oldKeeperEnabled = false;
  bool newKeeperLogic = true;
  float fielderRunningSpeed = 7.5f;

  void changed() override;

  FIELDS(NoWin_TIMINGBOOST, OneWin_TIMINGBOOST, Normal_TIMINGBOOST, NoWin_POWER_BOOST, OneWin_POWER_BOOST,
         Normal_POWER_BOOST, NoWin_TARGET_BOOST, OneWin_TARGET_BOOST, Normal_TARGET_BOOST, easeOffAfterOvers,
         easeOffRRMultiplier, disableBowlingAI, rainProbability, newDRSenabled, umpireDecisionAccuracy, aiDrsCallChance,
         lbwPitchInLineLeniency, lbwWicketHitLeniency, lbwImpactPositionLeniency, directHitChance,
         innerCircleRadiusForFielding, runoutBuffer, missedCatchChance, oldKeeperEnabled, newKeeperLogic,
         fielderRunningSpeed)
};
