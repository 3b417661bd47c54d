#pragma once

#include <vector>

#include "core/player/user_profile.hpp"
#include "economy/prices/economy_data.hpp"
#include "engine/json.hpp"

/// Everything that a transaction can change: a player's purse, the number of tickets it can hold, and the unlocked
/// items.
struct Holdings {
  Wallet wallet;
  int ticketSlots = 0;
  std::vector<UserAssets> unlockedItems;
  FIELDS(wallet, ticketSlots, unlockedItems)

  static Holdings of(const UserProfile& profile);
  void giveTo(UserProfile& profile) const;

  /// Applies one transaction record. The device does so when it makes the record, and the account store when the record
  /// arrives. The amounts are those of the economy version that the record names.
  void settle(const engine::json::Value& record, const EconomyData& inForce);
  void earn(Wallet amount) { wallet = wallet.exchanged({}, amount, ticketSlots); }
  void pay(Wallet amount) { wallet = wallet.without(amount); }

 private:
  void settlePurchase(const engine::json::Value& record, const EconomyData& economy);
};
