#pragma once

#include <string>

#include "core/user_profile.hpp"
#include "economy/item_config.hpp"

/// What the store shows of an item: only the offers that are open. The maps go by the name of the currency.
struct StoreItemData {
  std::string id;
  std::string name;
  ItemType type = ItemType::coinPacks;
  engine::OrderedMap<std::string, PayToBuyObject> purchase;
  engine::OrderedMap<std::string, PayPerUseObject> rent;
};

struct UnlockItemData : StoreItemData {
  /// For everybody, without a purchase.
  bool isUnlocked = false;

  UnlockItemData() { type = ItemType::tournaments; }
  UnlockItemData(StoreItemData item, bool unlocked) : StoreItemData(std::move(item)), isUnlocked(unlocked) {}
};
