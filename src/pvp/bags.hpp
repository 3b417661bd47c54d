#pragma once

#include <vector>

#include "core/analytics_event_system.hpp"
#include "engine/global.hpp"
#include "pvp/card.hpp"

/// Lets the store sell bags.
void joinBagShop();

/// The screen on which bags lie and open. There is none yet.
class PVPBagHolderManager {
 public:
  static inline engine::Global<PVPBagHolderManager> instance;

  void ShowBagScreen() {}
};
class PvPBagsUIController {
 public:
  static inline engine::Global<PvPBagsUIController> instance;

  void SetPvpBagsForOpening(const std::vector<Card>& /*cards*/) {}
};

/// The bags that matches have dropped, one of each kind.
class PVPBagsManager {
 public:
  static inline engine::Global<PVPBagsManager> instance;

  bool isProSlotOpen = true;
  bool isChampSlotOpen = true;
  bool isStarSlotOpen = true;
  /// The menu is to offer to open the bags of this kind.
  bool isThereAnyOfferForBags = false;
  CricketBagIds offerBagType = CricketBagIds::none;

  bool SlotOpenForEntry(CricketBagIds bag) { return slotOf(bag); }
  void AddBag(CricketBagIds bag) { slotOf(bag) = false; }

 private:
  bool& slotOf(CricketBagIds bag) {
    using enum CricketBagIds;
    return bag == probag ? isProSlotOpen : bag == championbag ? isChampSlotOpen : isStarSlotOpen;
  }
};
