#include "economy/payments/settlement.hpp"

#include <algorithm>
#include <array>

#include "economy/prices/economy_tables.hpp"
#include "economy/prices/prices.hpp"
#include "engine/log.hpp"

namespace json = engine::json;

namespace {

template <class Points>
Points pointsOf(const json::Value& record) {
  Points points;
  json::readValue(record["ControlPoints"], points);
  return points;
}

Currency currencyOf(std::string_view name) {
  for (const Currency currency :
       {Currency::Coins, Currency::Tickets, Currency::IAP, Currency::Bags, Currency::Unlockable})
    if (nameOf(currency) == name) return currency;
  return Currency::RV;
}

Wallet ofMatch(const json::Value& record, const EconomyData& economy) {
  return prices::ofMatch(economy, record["gameMode"].asText(), pointsOf<MatchEconomyControlPoints>(record));
}
Wallet ofTournament(const json::Value& record, const EconomyData& economy) {
  const auto points = pointsOf<TournamentEconomyControlPoints>(record);
  return points.hasWon ? prices::ofTournament(economy, points.name) : Wallet();
}
Wallet ofSeries(const json::Value& record, const EconomyData& economy) {
  const auto points = pointsOf<CustomTourEconomyControlPoints>(record);
  if (!points.hasWon) return {};
  return prices::ofSeries(economy, record["seriesID"].asText(), points.totalMatches, points.matchesLost);
}
Wallet ofLeagueMatch(const json::Value& record, const EconomyData& economy) {
  return prices::ofLeagueMatch(economy, record["currentLeagueId"].asText(),
                               static_cast<prices::LeagueResult>(record["result"].asInt()),
                               record["isLeguePromoted"].asBool());
}
int feeOf(const json::Value& record, const EconomyData& economy) {
  return prices::ofRealtimeMatch(economy, record["mode"].asText(), record["selectedOvers"].asText()).coins;
}
Wallet ofRealtimeMatch(const json::Value& record, const EconomyData& economy) {
  return {feeOf(record, economy) * (record["result"].asText() == "win" ? 2 : 1), 0};
}
Wallet ofDay(const json::Value& record, const EconomyData& economy) {
  return prices::ofDay(economy, record["day"].asText());
}
Wallet ofEntry(const json::Value& record, const EconomyData& economy) { return {feeOf(record, economy), 0}; }
Wallet ofEnergy(const json::Value&, const EconomyData& economy) { return {economy.energyTopupPrice, 0}; }
Wallet ofBag(const json::Value& record, const EconomyData& economy) {
  return {0, prices::ofBag(economy, record["bagId"].asText(), record["elapsedTime"].asInt())};
}

struct Movement {
  std::string_view type;
  bool isEarned;
  Wallet (*amount)(const json::Value& record, const EconomyData& economy);
};
constexpr std::array<Movement, 9> kMovements{{
    {"matchTransactions", true, ofMatch},
    {"tournamentTransactions", true, ofTournament},
    {"customTourTransactions", true, ofSeries},
    {"kovaCareerMatchTransaction", true, ofLeagueMatch},
    {"mpResultTransaction", true, ofRealtimeMatch},
    {"dailyBonusTransaction", true, ofDay},
    {"entryFeeTransaction", false, ofEntry},
    {"energyTransaction", false, ofEnergy},
    {"bagdropTransaction", false, ofBag},
}};

}  // namespace

Holdings Holdings::of(const UserProfile& profile) {
  return {profile.wallet, profile.ticketSlots, profile.unlockedItems};
}

void Holdings::giveTo(UserProfile& profile) const {
  profile.wallet = wallet;
  profile.ticketSlots = ticketSlots;
  profile.unlockedItems = unlockedItems;
  profile.UpdateProfile();
}

void Holdings::settle(const json::Value& record, const EconomyData& inForce) {
  const EconomyData& economy = economyOf(record, inForce);
  const auto movement = std::ranges::find(kMovements, record["type"].asText(), &Movement::type);
  if (movement == kMovements.end()) return settlePurchase(record, economy);
  const Wallet amount = movement->amount(record, economy);
  movement->isEarned ? earn(amount) : pay(amount);
}

void Holdings::settlePurchase(const json::Value& record, const EconomyData& economy) {
  const std::string type = record["type"].asText(), id = record["id"].asText(), paidWith = record["currency"].asText();
  const Currency currency = currencyOf(paidWith);
  const auto price = [&](int amount) { return Wallet::of(currency, amount); };

  // Stadiums can only be rented, and everything else can only be bought.
  const bool isStadium = type == nameOf(ItemType::stadiumData);
  if (record["rent"].asBool() != isStadium) return;
  if (isStadium) return pay(price(prices::rentOf(economy.stadiumData.find(id), paidWith).value_or(0)));

  const bool isTournament = type == nameOf(ItemType::tournaments);
  const ItemConfig* item = type == nameOf(ItemType::ticketSlots)
                               ? prices::ticketSlot(economy)
                               : prices::itemOf(isTournament ? economy.unlockableItems : economy.storeItems, type, id);
  const PayToBuyObject* offer = prices::offerOf(item, paidWith);
  if (!offer) return engine::logWarning("The economy does not sell '" + id + "' for " + paidWith);

  if (isTournament) {
    // Two devices may buy the same item before either knows of the other. It is paid for once.
    if (std::ranges::any_of(unlockedItems,
                            [&](auto& item) { return item.type == ItemType::tournaments && item.id == id; }))
      return;
    pay(price(offer->price));
    unlockedItems.emplace_back(ItemType::tournaments, id, -1, currency);
  } else if (type == nameOf(ItemType::coinPacks)) {
    wallet = wallet.exchanged(price(offer->price), {offer->value, 0}, ticketSlots);
  } else if (type == nameOf(ItemType::ticketPacks)) {
    earn({0, offer->value});
  } else if (type == nameOf(ItemType::ticketSlots)) {
    pay(price(offer->price));
    ticketSlots += offer->value;
  }
}
