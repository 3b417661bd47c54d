#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "core/wallet.hpp"
#include "engine/global.hpp"

/// What the store needs of the card mode to sell bags. The mode's own server takes the money.
struct BagShop {
  static inline engine::Global<BagShop> instance;

  /// The card mode has a server that sells them.
  bool isOpen = false;
  /// The player has cards that others can join.
  std::function<bool()> hasTeam;
  /// Buys and opens one. The answer is the purse after that, null where nothing was bought.
  std::function<void(const std::string& bagId, const std::function<void(const Wallet*)>& answered)> buy;

  /// What the analytics call a bag.
  static const char* reportedName(std::string_view bagId) {
    return bagId == "championbag" ? "champion_bag" : bagId == "starbag" ? "star_bag" : "pro_bag";
  }
};
