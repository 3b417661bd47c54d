#include "economy/ads/lumivault.hpp"

#include <algorithm>

#include "engine/random.hpp"
#include "engine/xml.hpp"

using engine::json::Value;

namespace LumivaultData {

namespace {

constexpr int kMostWeight = 1000;
constexpr std::array<std::string_view, 4> kInSetup{"Banner", "NagScreen", "MoreScreen", "Video"};
constexpr std::array<std::string_view, 4> kInFallBack{"Banner", "FullScreen", "MoreScreen", "Video"};

AdItemSettings itemFrom(std::string event, const Value& weights) {
  AdItemSettings item{.event = std::move(event), .showAfterCount = weights["showAfterCount"].asInt()};
  for (std::size_t i = 0; i < weights.items().size(); ++i) {
    const std::string& name = weights.keys()[i];
    const int weight = name == "showAfterCount" ? 0 : weights.items()[i].asInt();
    item.pool.insert(item.pool.end(), static_cast<std::size_t>(std::clamp(weight, 0, kMostWeight)), name);
  }
  return item;
}

/// The names in ascending order. Names with order 0 are left out.
std::vector<std::string> inOrder(const Value& orders) {
  std::vector<std::string> names;
  for (const std::string& name : orders.keys())
    if (orders[name].asInt() != 0) names.push_back(name);
  std::ranges::stable_sort(names, {}, [&](const std::string& name) { return orders[name].asInt(); });
  return names;
}

}  // namespace

std::string AdItemSettings::showAdItem() {
  if (showAfterCount < 1 || pool.empty() || ++counter < showAfterCount) return {};
  counter = 0;
  return engine::looseRandom().pick(pool);
}

bool Lumivault::readPList(std::string_view text) {
  ads_ = {};
  const auto list = engine::xml::propertyList(text);
  if (!list || !list->isObject()) return false;
  const Value& root = *list;
  constants = root["Constants"];
  for (std::size_t type = 0; type < ads_.size(); ++type) {
    const Value& events = root["Setup"][kInSetup[type]];
    for (std::size_t i = 0; i < events.items().size(); ++i)
      ads_[type].items.push_back(itemFrom(events.keys()[i], events.items()[i]));
    ads_[type].fallBack = inOrder(root["Fallback"][kInFallBack[type]]);
  }
  return true;
}

void Lumivault::raise(std::string_view event) {
  if (Lumivault* client = getInstance()) client->onEvent(event);
}

std::vector<std::string> Lumivault::onEvent(std::string_view event) {
  std::vector<std::string> due;
  for (const AdType type : {AdType::Full, AdType::Banner, AdType::More, AdType::Video}) {
    Ads& ads = of(type);
    const auto isMeant = [event](const AdItemSettings& item) {
      return !item.pool.empty() && (item.isCustom() ? event.starts_with(item.event) : event == item.event);
    };
    const auto item = std::ranges::find_if(ads.items, isMeant);
    if (item == ads.items.end()) continue;
    ads.requested = item->pool.front();
    if (std::string name = item->showAdItem(); !name.empty()) due.push_back(std::move(name));
  }
  return due;
}

void Lumivault::HandleAdSuccess(AdType type) {
  of(type).requested.clear();
  of(type).fallBackOrder = -1;
}

std::string Lumivault::HandleAdFailedFallBack(AdType type) {
  Ads& ads = of(type);
  if (ads.requested.empty()) return {};
  const int count = static_cast<int>(ads.fallBack.size());
  int next = ads.fallBackOrder + 1;
  if (next < count && ads.fallBack[next] == ads.requested) ++next;  // it has just failed
  ads.fallBackOrder = next < count ? next : -1;
  return next < count ? ads.fallBack[next] : "";
}

}  // namespace LumivaultData
