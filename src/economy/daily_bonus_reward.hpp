#pragma once

#include <string>

#include "engine/json.hpp"
#include "engine/ordered_map.hpp"

struct DailyBonusRewardItem {
  /// The amount.
  std::string value;
  engine::json::Text rewardId;
  FIELDS(value, rewardId)
};

/// What one day of the calendar brings, by name of the currency.
struct DailyBonusReward {
  engine::OrderedMap<std::string, DailyBonusRewardItem> dailyReward;
  /// "day1"
  std::string day;
  FIELDS(dailyReward, day)
};
