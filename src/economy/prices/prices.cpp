#include "economy/prices/prices.hpp"

#include <algorithm>
#include <cmath>

#include "engine/at.hpp"
#include "engine/log.hpp"
#include "engine/look_up.hpp"

namespace {

/// The factor for a result, a kind of match or a difficulty; 0 where a fetched configuration has too short a list.
float at(const std::vector<float>& list, int index) {
  return index >= 0 && std::cmp_less(index, list.size()) ? engine::at(list, index) : 0.0f;
}

int whole(float amount) {
  constexpr float kMost = 2'000'000'000;
  return std::isfinite(amount) ? static_cast<int>(std::clamp(amount, -kMost, kMost)) : 0;
}

template <class T>
const T* entry(const engine::OrderedMap<std::string, T>& map, std::string_view key, std::string_view what) {
  const T* found = map.find(std::string(key));
  if (!found) engine::logWarning("The economy has no " + std::string(what) + " '" + std::string(key) + "'");
  return found;
}

}  // namespace

Wallet prices::ofMatch(const EconomyData& economy, std::string_view mode, const MatchEconomyControlPoints& c) {
  const MatchModeParams* rules = entry(economy.exponentialMatchMultiplier, mode, "reward for the mode");
  if (!rules) return {};
  const MatchMultipliers& m = rules->coinMultiplier;
  const MatchParams& p = m.matchParams;
  const float result = at(economy.matchResultVariation, c.result) * static_cast<float>(economy.baseMatchCoinValue);
  const float variation = at(m.matchModeVariation, c.matchMode) + at(m.difficultyVariation, c.difficulty) +
                          static_cast<float>(m.autoplayPenalty) * static_cast<float>(c.noOfAutoplays);
  const int bonus = p.remainingWicketsMultiplier * c.remainingWickets + p.overCompletedMultiplier * c.oversCompleted +
                    p.netRunRateMultiplier * c.netRunRate + p.overRemainingMultiplier * c.overRemaining +
                    p.hattrickBonus * c.noOfHattricks + p.boundariesBonus * c.noOfBoundaries +
                    p.maidenOverBonus * c.noOfMaidenOvers;
  return {whole(std::floor(result * (m.baseMultiplier + variation + static_cast<float>(bonus)))), 0};
}

Wallet prices::ofTournament(const EconomyData& economy, std::string_view name) {
  const TournamentParams* rules = entry(economy.tournamentRewards, name, "reward for the tournament");
  return {0, rules ? economy.baseTicketValue * rules->ticketMultiplier.baseWinBonus : 0};
}

Wallet prices::ofSeries(const EconomyData& economy, std::string_view series, int matches, int lost) {
  const CustomTourParams* rules = entry(economy.customTourRewards, series, "reward for the series");
  if (!rules) return {};
  const CustomTourMultiplier& m = rules->ticketMultiplier;
  const float units = m.multiplier * static_cast<float>(matches) - m.lossPenalty * static_cast<float>(lost);
  return {0, whole(std::ceil(units * static_cast<float>(economy.baseTicketValue)))};
}

Wallet prices::ofLeagueMatch(const EconomyData& economy, std::string_view leagueId, LeagueResult result,
                             bool isPromoted) {
  const KovaCareerMatchModeParams& rules = economy.kovaCareerMatchMultiplier;
  const KovaCareerMatchReward* league = entry(rules.legueReward, leagueId, "reward for the league");
  if (!league) return {};
  using enum LeagueResult;
  const int coins = result == won    ? league->winCoins
                    : result == tied ? league->tieCoins
                    : result == lost ? league->lostCoins
                                     : 0;
  Wallet reward(whole(std::floor(rules.baseMultiplier * static_cast<float>(coins))), 0);
  if (!isPromoted) return reward;
  const auto promotion = [&](const char* currency) {
    const int* amount = league->promotionReward.find(currency);
    return amount ? *amount : 0;
  };
  return reward + Wallet(promotion("Coins"), promotion("Tickets"));
}

Wallet prices::ofDay(const EconomyData& economy, std::string_view day) {
  const DailyReward* reward = entry(economy.dailyBonusItems, day, "bonus for the day");
  if (!reward) return {};
  const auto amount = [&](const char* currency) {
    const DailyRewardItemConfig* item = reward->dailyReward.find(currency);
    return item ? item->value : 0;
  };
  return {amount("Coins"), amount("Tickets")};
}

prices::EntryFee prices::ofRealtimeMatch(const EconomyData& economy, std::string_view mode, int overs) {
  EntryFee fee{"2oversDefault", 0};
  const auto* entries = economy.multiplayerData.entryFee.find(std::string(mode));
  if (!entries) return fee;
  for (const auto& [key, rules] : *entries) {
    if (rules.allowedOvers != overs) continue;
    fee.key = key;
    if (const PayToBuyObject* coins = rules.payToBuy.find("Coins")) fee.coins = coins->price;
  }
  return fee;
}

prices::EntryFee prices::ofRealtimeMatch(const EconomyData& economy, std::string_view mode, std::string_view feeKey) {
  const auto* entries = economy.multiplayerData.entryFee.find(std::string(mode));
  const MpModeEntryData* rules = entries ? entries->find(std::string(feeKey)) : nullptr;
  return rules ? ofRealtimeMatch(economy, mode, rules->allowedOvers) : EntryFee{feeKey, 0};
}

int prices::ofBag(const EconomyData& economy, std::string_view bagId, int elapsedTime) {
  const BagDropItemConfig* bag = economy.bagDropsItems.find(std::string(bagId));
  const PayToBuyObject* tickets = bag ? bag->payToBuy.find("Tickets") : nullptr;
  if (!tickets || bag->unlockTime <= 0) return 0;
  const float share = static_cast<float>(elapsedTime) / static_cast<float>(bag->unlockTime);
  return std::max(0, tickets->price - whole(share * static_cast<float>(tickets->price)));
}

const ItemConfig* prices::itemOf(const engine::OrderedMap<std::string, std::vector<ItemConfig>>& shelves,
                                 std::string_view shelf, std::string_view id) {
  const auto* items = shelves.find(std::string(shelf));
  return items ? engine::lookUp(*items, id, &ItemConfig::id) : nullptr;
}

const ItemConfig* prices::ticketSlot(const EconomyData& economy) {
  const auto* slots = economy.storeItems.find("ticketSlots");
  return slots && !slots->empty() ? &slots->front() : nullptr;
}

const PayToBuyObject* prices::offerOf(const ItemConfig* item, std::string_view currency) {
  return item ? item->payToBuy.find(std::string(currency)) : nullptr;
}

std::optional<int> prices::rentOf(const ItemConfig* item, std::string_view currency) {
  const PayPerUseObject* rent = item ? item->payPerUse.find(std::string(currency)) : nullptr;
  return rent && !rent->usagePrice.empty() ? std::optional(rent->usagePrice.front()) : std::nullopt;
}
