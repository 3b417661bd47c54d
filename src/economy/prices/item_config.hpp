#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"
#include "engine/ordered_map.hpp"

/// What renting an item costs, and for how many uses.
struct PayPerUseObject {
  bool enabled = false;
  std::vector<int> usagePrice;
  std::vector<int> usageCount;
  FIELDS(enabled, usagePrice, usageCount)
};

/// What buying an item costs, and what it yields.
struct PayToBuyObject {
  bool enabled = false;
  int price = 0;
  int value = 0;
  engine::json::Text rewardId;
  FIELDS(enabled, price, value, rewardId)
};

/// An item that can be rented or bought. The maps have the name of a currency as their key.
struct ItemConfig {
  bool isUnlocked = false;
  engine::json::Text name;
  engine::json::Text id;
  bool payPerUseEnabled = false;
  bool payToBuyEnabled = false;
  engine::OrderedMap<std::string, PayPerUseObject> payPerUse;
  engine::OrderedMap<std::string, PayToBuyObject> payToBuy;
  FIELDS(isUnlocked, name, id, payPerUseEnabled, payToBuyEnabled, payPerUse, payToBuy)
};
