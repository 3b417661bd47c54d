#pragma once

#include <string_view>

#include "core/player/wallet.hpp"
#include "economy/payments/control_points.hpp"
#include "economy/prices/economy_data.hpp"

/// Calculates what things earn and cost under a given configuration. The device and the account store both use it, so
/// that their results never differ. Whatever the configuration does not contain is worth nothing, and the log says so.
namespace prices {

/// The reward for a match. `mode` is a name of `GameModes`.
Wallet ofMatch(const EconomyData& economy, std::string_view mode, const MatchEconomyControlPoints& points);
/// The reward for winning a tournament or the championship.
Wallet ofTournament(const EconomyData& economy, std::string_view name);
/// The reward for winning a series of a custom tour. `series` is the key of its format.
Wallet ofSeries(const EconomyData& economy, std::string_view series, int matches, int lost);
/// The result of a match of the card mode, as in its transaction record. `paidBefore`: the match itself was paid
/// already, and only a promotion still pays.
enum class LeagueResult { lost, won, tied, paidBefore };
Wallet ofLeagueMatch(const EconomyData& economy, std::string_view leagueId, LeagueResult result, bool isPromoted);
Wallet ofDay(const EconomyData& economy, std::string_view day);

struct EntryFee {
  std::string_view key;
  int coins = 0;
};
/// The fee for a realtime match. Free where the configuration has no fee for so many overs.
EntryFee ofRealtimeMatch(const EconomyData& economy, std::string_view mode, int overs);
EntryFee ofRealtimeMatch(const EconomyData& economy, std::string_view mode, std::string_view feeKey);

/// The price in tickets for opening a bag `elapsedTime` minutes after it was won.
int ofBag(const EconomyData& economy, std::string_view bagId, int elapsedTime);

/// The first item with this id on a shelf of the store, or null.
const ItemConfig* itemOf(const engine::OrderedMap<std::string, std::vector<ItemConfig>>& shelves,
                         std::string_view shelf, std::string_view id);
/// The store's item that adds room for tickets; null where the configuration has none.
const ItemConfig* ticketSlot(const EconomyData& economy);
/// The offer for that currency; null where the item is not sold for it.
const PayToBuyObject* offerOf(const ItemConfig* item, std::string_view currency);
/// The rent for one use; nothing where the item cannot be rented for that currency.
std::optional<int> rentOf(const ItemConfig* item, std::string_view currency);

}  // namespace prices
