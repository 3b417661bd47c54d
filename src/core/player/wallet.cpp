#include "core/player/wallet.hpp"

#include <cstdlib>

#include "core/player/user_profile.hpp"

Wallet Wallet::of(Currency currency, int amount) {
  return {currency == Currency::Coins ? amount : 0, currency == Currency::Tickets ? amount : 0};
}

int Wallet::Get(Currency currency) const {
  if (currency == Currency::Tickets) return tickets;
  return currency == Currency::Coins ? coins : 0;
}

Wallet Wallet::without(Wallet debit) const {
  return {saturated(std::int64_t{coins} - debit.coins), saturated(std::int64_t{tickets} - debit.tickets)};
}

Wallet Wallet::exchanged(Wallet debit, Wallet credit, int ticketSlots) const {
  const std::int64_t left = std::int64_t{tickets} - debit.tickets;
  // An overfull purse keeps what it has.
  const std::int64_t most = std::max({std::int64_t{0}, std::int64_t{ticketSlots}, left});
  return {saturated(std::int64_t{coins} - debit.coins + credit.coins),
          saturated(std::clamp<std::int64_t>(left + credit.tickets, 0, most))};
}

Wallet operator+(Wallet a, Wallet b) {
  return {saturated(std::int64_t{a.coins} + b.coins), saturated(std::int64_t{a.tickets} + b.tickets)};
}

Wallet operator-(Wallet a, Wallet b) {
  return {saturated(std::abs(std::int64_t{a.coins} - b.coins)),
          saturated(std::abs(std::int64_t{a.tickets} - b.tickets))};
}
