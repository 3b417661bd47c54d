#pragma once

#include <vector>

#include "core/user_profile.hpp"
#include "economy/economy_data.hpp"
#include "engine/json.hpp"

/// What money can change: a player's purse, how many tickets it holds, and what he has unlocked.
struct Holdings {
  Wallet wallet;
  int ticketSlots = 0;
  std::vector<UserAssets> unlockedItems;
  FIELDS(wallet, ticketSlots, unlockedItems)

  static Holdings of(const UserProfile& profile);
  void giveTo(UserProfile& profile) const;

  /// Carries out one transaction record. The device does it as the record is made, and the account store as it arrives.
  /// It is worth what it was worth under the economy that it names.
  void settle(const engine::json::Value& record, const EconomyData& inForce);
  void earn(Wallet amount) { wallet = wallet.exchanged({}, amount, ticketSlots); }
  void pay(Wallet amount) { wallet = wallet.without(amount); }

 private:
  void settlePurchase(const engine::json::Value& record, const EconomyData& economy);
};
