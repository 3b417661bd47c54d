#pragma once

#include "engine/json.hpp"

/// A purse, and every amount that goes in or out of one.
struct Wallet {
  int coins = 0;
  int tickets = 0;

  Wallet() = default;
  Wallet(int coinCount, int ticketCount) : coins(coinCount), tickets(ticketCount) {}

  bool IsCoinRewarded() const { return coins > 0; }
  bool IsTicketRewarded() const { return tickets > 0; }

  FIELDS(coins, tickets)
  COMPUTED(IsCoinRewarded(), IsTicketRewarded())
  bool operator==(const Wallet&) const = default;
};
