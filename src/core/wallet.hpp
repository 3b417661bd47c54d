#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

#include "engine/json.hpp"

enum class Currency;

/// The nearest amount that a purse can hold.
inline int saturated(std::int64_t amount) {
  return static_cast<int>(std::clamp<std::int64_t>(amount, INT32_MIN, INT32_MAX));
}

/// A purse, and every amount that goes in or out of one.
struct Wallet {
  static constexpr int DEF_WALLET_VALUE = 0;

  int coins = DEF_WALLET_VALUE;
  int tickets = DEF_WALLET_VALUE;

  Wallet() = default;
  Wallet(int coinCount, int ticketCount) : coins(coinCount), tickets(ticketCount) {}
  /// So much of one currency; nothing of those that no purse holds.
  static Wallet of(Currency currency, int amount);

  /// 0 for a currency that no purse holds.
  int Get(Currency currency) const;
  std::string getCoins() const { return std::to_string(coins); }
  std::string getTickets() const { return std::to_string(tickets); }
  bool IsCoinRewarded() const { return coins > 0; }
  bool IsTicketRewarded() const { return tickets > 0; }

  /// Less a price; tickets may fall below 0.
  Wallet without(Wallet debit) const;
  /// Less a price and with what it buys, in one change. Tickets beyond the capacity are lost.
  Wallet exchanged(Wallet debit, Wallet credit, int ticketSlots) const;

  FIELDS(coins, tickets)
  COMPUTED(IsCoinRewarded(), IsTicketRewarded())
  bool operator==(const Wallet&) const = default;
};

Wallet operator+(Wallet a, Wallet b);
/// How far they are apart in each currency: never below 0.
Wallet operator-(Wallet a, Wallet b);
