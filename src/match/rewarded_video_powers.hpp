#pragma once

#include "core/forward.hpp"
#include "engine/json.hpp"

/// What the user may still earn in this match, and how many wickets a side has.
struct RewardedVideoPowers {
  int availableWickets = 0;
  int noOfWicketExtensions = 0;
  int noOfWicketSaves = 0;
  int noOfForcedNoballs = 0;
  int noOfPerfectOvers = 0;
  bool enableRVreviews = false;
  /// Reviews that each side has in an innings.
  int drsReviewCount = 0;

  int timesAwardedEarnWicket = 0;
  int timesAwardedSaveWicket = 0;
  /// The current dismissal has been reversed.
  bool hasSaveWicket = false;
  bool toshowFreeHitPanel = false;
  bool toshowPerfectOversPanel = false;
  /// The speed meters stop short of the no-balls until the over ends.
  bool isPerfectOver = false;
  /// The last blocks of overs in this innings that have offered a free hit and a perfect over, counted from 1.
  int lastFreeHitBlock = 0, lastPerfectOverBlock = 0;

  /// The allowances of a new match.
  static RewardedVideoPowers initialiseValues(const GameMode& mode, int selectedOvers);
  int displayAvailableWickets() const;
  /// The number of fallen wickets that ends an innings.
  int wicketsToLose() const;

  FIELDS(availableWickets, noOfWicketExtensions, noOfWicketSaves, noOfForcedNoballs, noOfPerfectOvers, enableRVreviews,
         drsReviewCount, timesAwardedEarnWicket, timesAwardedSaveWicket, hasSaveWicket, toshowFreeHitPanel,
         toshowPerfectOversPanel, isPerfectOver, lastFreeHitBlock, lastPerfectOverBlock)
  static constexpr auto savedAnew = "isPerfectOver, lastFreeHitBlock, lastPerfectOverBlock";
};
