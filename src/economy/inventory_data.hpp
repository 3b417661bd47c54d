#pragma once

#include "engine/global.hpp"
#include "engine/preferences.hpp"

/// Special items that the player owns.
class InventoryData {
 public:
  static inline engine::Global<InventoryData> instance;

  int twoX_Speed_Boost = 3;
  int reverses = 3;

  void getInventory() {
    twoX_Speed_Boost = engine::preferences::getInt("twoX_Speed_Boost", 3);
    reverses = engine::preferences::getInt("reverses", 3);
  }
  void setInventory() const {
    engine::preferences::set("twoX_Speed_Boost", twoX_Speed_Boost);
    engine::preferences::set("reverses", reverses);
  }
};
