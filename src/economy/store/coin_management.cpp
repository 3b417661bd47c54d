#include "economy/store/coin_management.hpp"

#include "economy/store/inventory_management.hpp"
#include "engine/dates.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"

namespace preferences = engine::preferences;

namespace {

constexpr int kDailyCoins = 50;
constexpr const char* kCoins = "totalCoins";
constexpr const char* kLastGrant = "coinsLastAwardedDate";

}  // namespace

void CoinManagement::grantDaily() {
  getCoins();
  const std::int64_t last = engine::text::toInteger(preferences::getText(kLastGrant)).value_or(0);
  const std::int64_t now = engine::time::localTicks();
  const std::int64_t days = now / engine::dates::kTicksPerDay - last / engine::dates::kTicksPerDay;
  if (days == 0) return;
  const preferences::Together together;
  preferences::set(kLastGrant, std::to_string(now));
  if (days > 0) setCoins(coins_ + kDailyCoins);  // otherwise the clock was ahead
}

void CoinManagement::getCoins() { coins_ = preferences::getInt(kCoins, kFirstCoins); }

void CoinManagement::setCoins(int value) {
  coins_ = value;
  preferences::set(kCoins, value);
  if (InventoryManagement::instance) InventoryManagement::instance->refreshCoinStatus();
}

void CoinManagement::addCoins(int amount) { setCoins(preferences::getInt(kCoins) + amount); }
