#pragma once

#include <string>
#include <vector>

#include "core/wallet.hpp"
#include "engine/global.hpp"
#include "pvp/card.hpp"

struct BagReqesetData {
  std::vector<std::string> bagsTobeUnlocked;
  /// In the store.
  bool isPurchased = false;
};

struct PvpBagResponseData {
  /// After the purchase.
  Wallet wallet;
  std::vector<Card> unlockedCards;
};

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
