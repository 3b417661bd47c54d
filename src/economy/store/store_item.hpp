#pragma once

#include <string>

#include "core/player/user_profile.hpp"
#include "economy/prices/item_config.hpp"

/// An item as the store shows it, with its open offers only. The maps have the name of a currency as their key.
struct StoreItemData {
  std::string id;
  std::string name;
  ItemType type = ItemType::coinPacks;
  engine::OrderedMap<std::string, PayToBuyObject> purchase;
  engine::OrderedMap<std::string, PayPerUseObject> rent;
};

struct UnlockItemData : StoreItemData {
  /// True where everybody has the item without buying it.
  bool isUnlocked = false;

  UnlockItemData() { type = ItemType::tournaments; }
  UnlockItemData(StoreItemData item, bool unlocked) : StoreItemData(std::move(item)), isUnlocked(unlocked) {}
};
