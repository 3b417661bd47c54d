#pragma once

#include <string>

#include "engine/json.hpp"
#include "engine/ordered_map.hpp"

struct DailyBonusRewardItem {
  /// The amount, as a text.
  std::string value;
  engine::json::Text rewardId;
  FIELDS(value, rewardId)
};

/// The reward for one day of the calendar, by name of the currency.
struct DailyBonusReward {
  engine::OrderedMap<std::string, DailyBonusRewardItem> dailyReward;
  /// The day's key, such as "day1".
  std::string day;
  FIELDS(dailyReward, day)
};
