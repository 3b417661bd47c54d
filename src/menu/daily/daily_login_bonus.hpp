#pragma once

#include <cstdint>
#include <vector>

#include "engine/json.hpp"

/// One day of the calendar. The player can still get the reward of a missed day by watching a video.
struct RewardsData {
  bool isClaimed = false;
  bool isUnlocked = false;
  bool isMissed = false;
  int day = 0;
  FIELDS(isClaimed, isUnlocked, isMissed, day)
};

/// A player's progress through the calendar.
struct RewardsDataList {
  std::vector<RewardsData> rewardsListData;
  /// The index of the day whose reward can be claimed now.
  int currentRewardIndex = 0;
  /// When the last reward was claimed or the last calendar began, in ticks of the server's clock.
  std::int64_t lastClaimedDate = 0;
  FIELDS(rewardsListData, currentRewardIndex, lastClaimedDate)
};

/// The rules of the calendar. Each new day offers the next reward. A player who stays away for one day misses a reward.
/// After a longer break, or after the last reward, a new calendar begins.
class DailyLoginBonus {
 public:
  static constexpr int kDays = 28;

  static bool isWhole(const RewardsDataList& progress);
  static bool hasMissed(const RewardsDataList& progress);

  static void ResetRewardSequence(RewardsDataList& progress, std::int64_t now);
  /// Called on the first visit of a day.
  static void beginDay(RewardsDataList& progress, std::int64_t now);

 private:
  static void DailyUpdate(RewardsDataList& progress, std::int64_t now);
  static void MissedRewardsUpdate(RewardsDataList& progress, std::int64_t now);
};
