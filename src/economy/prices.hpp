#pragma once

#include <string_view>

#include "core/wallet.hpp"
#include "economy/control_points.hpp"
#include "economy/economy_data.hpp"

/// What things earn and cost by a configuration. Device and account store ask the same sums, so that they never differ.
/// What the configuration does not know is worth nothing, with a line in the log.
namespace prices {

/// `mode` is a name of `GameModes`.
Wallet ofMatch(const EconomyData& economy, std::string_view mode, const MatchEconomyControlPoints& points);
/// For winning a tournament or the championship.
Wallet ofTournament(const EconomyData& economy, std::string_view name);
/// For winning a series of a custom tour, by the key of its format.
Wallet ofSeries(const EconomyData& economy, std::string_view series, int matches, int lost);
/// How a match with cards has ended, as its record has it. Where the match has been paid before, only a promotion pays.
enum class LeagueResult { lost, won, tied, paidBefore };
Wallet ofLeagueMatch(const EconomyData& economy, std::string_view leagueId, LeagueResult result, bool isPromoted);
Wallet ofDay(const EconomyData& economy, std::string_view day);

struct EntryFee {
  std::string_view key;
  int coins = 0;
};
/// Without an entry for so many overs the match is free.
EntryFee ofRealtimeMatch(const EconomyData& economy, std::string_view mode, int overs);
EntryFee ofRealtimeMatch(const EconomyData& economy, std::string_view mode, std::string_view feeKey);

/// Tickets to open a timed bag so many minutes after it was won.
int ofBag(const EconomyData& economy, std::string_view bagId, int elapsedTime);

/// The first item with that id on a shelf; null where there is none.
const ItemConfig* itemOf(const engine::OrderedMap<std::string, std::vector<ItemConfig>>& shelves,
                         std::string_view shelf, std::string_view id);
/// There is one kind of ticket slot; null in a configuration without.
const ItemConfig* ticketSlot(const EconomyData& economy);
/// Null where the item is not sold for that currency.
const PayToBuyObject* offerOf(const ItemConfig* item, std::string_view currency);
/// For one use; none where the item is not let for that currency.
std::optional<int> rentOf(const ItemConfig* item, std::string_view currency);

}  // namespace prices
