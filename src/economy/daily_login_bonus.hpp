#pragma once

#include <cstdint>
#include <vector>

#include "engine/json.hpp"

/// One day of the calendar. A missed one waits for a video, for a new calendar, or to expire.
struct RewardsData {
  bool isClaimed = false;
  bool isUnlocked = false;
  bool isMissed = false;
  int day = 0;
  FIELDS(isClaimed, isUnlocked, isMissed, day)
};

/// How far a player has come in it.
struct RewardsDataList {
  std::vector<RewardsData> rewardsListData;
  /// The day on offer.
  int currentRewardIndex = 0;
  /// Also of the last new calendar; in the server's ticks.
  std::int64_t lastClaimedDate = 0;
  FIELDS(rewardsListData, currentRewardIndex, lastClaimedDate)
};

/// The rules of the calendar. Each new day offers the next reward; who stays away for a day misses one, and who stays
/// away longer, or has had the last one, begins anew.
class DailyLoginBonus {
 public:
  static constexpr int kDays = 28;

  static bool isWhole(const RewardsDataList& progress);
  static bool hasMissed(const RewardsDataList& progress);

  static void ResetRewardSequence(RewardsDataList& progress, std::int64_t now);
  /// On the first visit of a day.
  static void beginDay(RewardsDataList& progress, std::int64_t now);

 private:
  static void DailyUpdate(RewardsDataList& progress, std::int64_t now);
  static void MissedRewardsUpdate(RewardsDataList& progress, std::int64_t now);
};
