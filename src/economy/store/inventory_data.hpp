#pragma once

#include <array>

#include "engine/global.hpp"

/// Special items that the player owns. A new player has three of each.
class InventoryData {
 public:
  static inline engine::Global<InventoryData> instance;

  int helicopters = 3;
  int reverses = 3;
  int scoops = 3;
  int upper_Cuts = 3;
  int yorkers = 3;
  int reverse_Swings = 3;
  int carrom_Bowls = 3;
  int doosras = 3;
  int googlys = 3;
  int flippers = 3;
  int twoX_Speed_Boost = 3;

  InventoryData() { getInventory(); }
  void getInventory();
  void setInventory() const;
};

/// One kind of special item: its counter in `InventoryData`, its key in the preferences, and how the shop shows it.
struct SpecialItem {
  int InventoryData::* count;
  const char* key;
  const char* name;
  const char* icon;
  /// The price of a pack of five, in the coins of `CoinManagement`.
  int price;
  /// True where the item has an effect in a match. The shop only sells such items.
  bool isUsed = false;
};
extern const std::array<SpecialItem, 11> kSpecialItems;
