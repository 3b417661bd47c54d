#pragma once

#include "engine/global.hpp"

/// Coins for special shots and deliveries: a purse of their own, beside the `Wallet`.
class CoinManagement {
 public:
  static inline engine::Global<CoinManagement> instance;

  /// What a new player begins with.
  static constexpr int kFirstCoins = 300;

  int coins_ = 0;

  /// Each day that the game is opened brings some.
  void grantDaily();
  void getCoins();
  void setCoins(int value);
  void addCoins(int amount);
};
