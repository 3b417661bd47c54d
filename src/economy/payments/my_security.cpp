#include "economy/payments/my_security.hpp"

#include "core/my_crypto.hpp"
#include "core/player/user_profile.hpp"
#include "economy/prices/economy_data.hpp"
#include "engine/text.hpp"

using Kova::Core::Common::MyCrypto;

namespace {

std::string shown(int value) { return std::to_string(value); }
std::string shown(float value) { return engine::text::general(value, 7); }

std::string pricesOf(const engine::OrderedMap<std::string, std::vector<ItemConfig>>& shelves) {
  std::string text;
  for (const auto& [shelf, items] : shelves)
    for (const ItemConfig& item : items)
      for (const auto& [currency, offer] : item.payToBuy) text += shown(offer.price) + shown(offer.value);
  return text;
}

std::string canonicalText(const EconomyData& data, std::string_view timeStamp) {
  std::string text =
      data.version + shown(data.baseMatchCoinValue) + shown(data.baseTicketValue) + shown(data.maxTicketSlot);
  for (const auto& [mode, rules] : data.exponentialMatchMultiplier) text += shown(rules.coinMultiplier.baseMultiplier);
  for (const auto& [name, rules] : data.tournamentRewards) text += shown(rules.ticketMultiplier.baseWinBonus);
  for (const auto& [name, rules] : data.customTourRewards) text += shown(rules.ticketMultiplier.multiplier);
  for (const auto& [id, stadium] : data.stadiumData)
    for (const auto& [currency, rent] : stadium.payPerUse) text += shown(rent.usagePrice.at(0));
  text += pricesOf(data.storeItems) + pricesOf(data.unlockableItems);
  text += timeStamp;
  return text;
}

bool hasAllRents(const EconomyData& data) {
  for (const auto& [id, stadium] : data.stadiumData)
    for (const auto& [currency, rent] : stadium.payPerUse)
      if (rent.usagePrice.empty()) return false;
  return true;
}

}  // namespace

void MySecurity::Sign(EconomyData& data, std::string_view timeStamp) {
  data.timeStamp = std::string(timeStamp);
  data.checksum = MyCrypto::Encrypt(canonicalText(data, timeStamp));
}

bool MySecurity::Verify(const EconomyData& data, std::string_view checksum, std::string_view timeStamp) {
  return hasAllRents(data) && MyCrypto::Encrypt(canonicalText(data, timeStamp)) == checksum;
}

bool MySecurity::Verify(const UserProfile& profile, std::string_view checksum) {
  return MyCrypto::Encrypt(UserProfieExtension::canonicalText(profile)) == checksum;
}
