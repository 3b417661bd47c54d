#include "economy/daily_login_bonus.hpp"

#include <algorithm>

#include "engine/dates.hpp"

bool DailyLoginBonus::isWhole(const RewardsDataList& progress) {
  return progress.rewardsListData.size() == kDays && progress.currentRewardIndex >= 0 &&
         progress.currentRewardIndex < kDays;
}

bool DailyLoginBonus::hasMissed(const RewardsDataList& progress) {
  return std::ranges::any_of(progress.rewardsListData, &RewardsData::isMissed);
}

void DailyLoginBonus::ResetRewardSequence(RewardsDataList& progress, std::int64_t now) {
  progress = {.rewardsListData = std::vector<RewardsData>(kDays), .lastClaimedDate = now};
  for (int i = 0; i < kDays; ++i) progress.rewardsListData[static_cast<std::size_t>(i)].day = i + 1;
  progress.rewardsListData.front().isUnlocked = true;
}

void DailyLoginBonus::beginDay(RewardsDataList& progress, std::int64_t now) {
  using engine::dates::kTicksPerDay;
  const std::int64_t days = now / kTicksPerDay - progress.lastClaimedDate / kTicksPerDay;
  if (days == 1) DailyUpdate(progress, now);
  if (days == 2) MissedRewardsUpdate(progress, now);
  if (days > 2) ResetRewardSequence(progress, now);
}

void DailyLoginBonus::DailyUpdate(RewardsDataList& progress, std::int64_t now) {
  auto& days = progress.rewardsListData;
  int& current = progress.currentRewardIndex;
  const bool goesOn = days[static_cast<std::size_t>(current)].isClaimed && current + 1 < kDays;
  if (!goesOn) return ResetRewardSequence(progress, now);
  days[static_cast<std::size_t>(++current)].isUnlocked = true;
}

void DailyLoginBonus::MissedRewardsUpdate(RewardsDataList& progress, std::int64_t now) {
  auto& days = progress.rewardsListData;
  const int old = progress.currentRewardIndex;
  const int missed = days[static_cast<std::size_t>(old)].isClaimed ? old + 1 : old;
  if (hasMissed(progress) || missed >= kDays) return ResetRewardSequence(progress, now);
  days[static_cast<std::size_t>(missed)].isMissed = true;
  // After the last day nothing is on offer until that one is settled.
  progress.currentRewardIndex = missed + 1 < kDays ? missed + 1 : 0;
  days[static_cast<std::size_t>(progress.currentRewardIndex)].isUnlocked = true;
}
