#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

#include "economy/daily_login_bonus.hpp"
#include "engine/single.hpp"

/// Keeps the calendar of the player who is signed in, and pays what he claims.
class DailyLoginBonusApiHandler : public engine::Single<DailyLoginBonusApiHandler> {
 public:
  RewardsDataList userRewardDataList;

  /// Counts the day and shows the bonus.
  void StartApiHandler();
  void ResetRewardSequence();
  /// Pays the day on offer, once.
  void UpdateRewardsOnClaim();
  /// Pays all missed days, one after the other: each may have a question about its tickets.
  engine::Routine UpdateRewardOnClaimAfterAd();
  /// The missed days expire.
  void NoAdAvailable();

 private:
  void DailyLoginBonusDataHandling();
  void SerializeLocalUserData();
  /// A new calendar follows the last day.
  void settle(RewardsData& missed);

  std::string user;
  std::filesystem::path rewardDataPath;
};
