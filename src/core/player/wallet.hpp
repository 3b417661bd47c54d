#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

#include "engine/json.hpp"

enum class Currency;

/// The amount, limited to what fits into an int.
inline int saturated(std::int64_t amount) {
  return static_cast<int>(std::clamp<std::int64_t>(amount, INT32_MIN, INT32_MAX));
}

/// A number of coins and tickets: what a player owns, a price, or a reward.
struct Wallet {
  static constexpr int DEF_WALLET_VALUE = 0;

  int coins = DEF_WALLET_VALUE;
  int tickets = DEF_WALLET_VALUE;

  Wallet() = default;
  Wallet(int coinCount, int ticketCount) : coins(coinCount), tickets(ticketCount) {}
  /// An amount of one currency. Empty for a currency that is neither coins nor tickets.
  static Wallet of(Currency currency, int amount);

  /// The amount of one currency; 0 for one that is neither coins nor tickets.
  int Get(Currency currency) const;
  std::string getCoins() const { return std::to_string(coins); }
  std::string getTickets() const { return std::to_string(tickets); }
  bool IsCoinRewarded() const { return coins > 0; }
  bool IsTicketRewarded() const { return tickets > 0; }

  /// This wallet after a price was paid. Tickets may fall below 0.
  Wallet without(Wallet debit) const;
  /// This wallet after a price was paid and its goods were received, in one step. Tickets beyond `ticketSlots` are
  /// lost.
  Wallet exchanged(Wallet debit, Wallet credit, int ticketSlots) const;

  FIELDS(coins, tickets)
  COMPUTED(IsCoinRewarded(), IsTicketRewarded())
  bool operator==(const Wallet&) const = default;
};

Wallet operator+(Wallet a, Wallet b);
/// The difference in each currency, never below 0.
Wallet operator-(Wallet a, Wallet b);
