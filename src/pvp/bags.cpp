#include "pvp/bags.hpp"

#include <fmt/format.h>

#include <algorithm>

#include "core/game_profile_manager.hpp"
#include "core/modal_panel.hpp"
#include "core/my_debug.hpp"
#include "economy/bag_shop.hpp"
#include "economy/economy_manager.hpp"
#include "engine/dates.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"
#include "pvp/bags/pvp_bags_ui_controller.hpp"
#include "pvp/card_clock.hpp"
#include "pvp/pvp_apis_handler.hpp"
#include "pvp/pvp_manager.hpp"

namespace dates = engine::dates;
namespace json = engine::json;
namespace preferences = engine::preferences;
using card_clock::now;

namespace {

constexpr std::int64_t kMinute = 60 * dates::kTicksPerSecond;
constexpr std::string_view kBagTime = "yyyy-MM-dd'T'HH:mm:ss";
constexpr std::string_view kFree = "null";

std::string keyOf(CricketBagIds bag) { return "BagsData" + std::to_string(static_cast<int>(bag) + 1); }
CricketBagIds bagAt(std::size_t slot) { return static_cast<CricketBagIds>(slot); }

std::int64_t endOf(const PVPCricketBagDropInfo& bag) { return dates::parse(bag.endTime, kBagTime).value_or(0); }

void takeCards(const std::vector<Card>& cards) {
  PvPManager& manager = *PvPManager::instance;
  for (const Card& card : cards) manager.takeCard(card);
  manager.getCardCollection(true);
  PvPBagsUIController::ensure().SetPvpBagsForOpening(cards);
}

engine::RoutineHandle getbag(const BagReqesetData& bags, const PvPApisHandler::Callback<PvpBagResponseData>& take) {
  const UserProfile& user = *GameProfileManager::instance->currentUser;
  PvPApisHandler& server = *PvPApisHandler::instance;
  return server.run(server.getBagData(bags, user.userId, user.accessToken, take), engine::WhenHidden::goesOn);
}

void buy(const std::string& bagId, const std::function<void(const Wallet*)>& answered) {
  getbag({{bagId}, true}, [answered](const auto& bag, const Status&) {
    if (bag) openBagOf(bag->unlockedCards);
    answered(bag ? &bag->wallet : nullptr);
  });
}

}  // namespace

void openBagOf(const std::vector<Card>& cards) {
  takeCards(cards);
  PvPBagsUIController::ensure().ShowBagScreen();
}

void joinBagShop() {
  BagShop::instance->isOpen = true;
  BagShop::instance->hasTeam = [] { return PvPManager::instance->IsCardCollectionFetched(); };
  BagShop::instance->buy = buy;
}

// Slots.

PVPBagsManager::PVPBagsManager() {
  for (std::size_t slot = 0; slot < bags.size(); ++slot)
    if (const auto kept = json::read<PVPCricketBagDropInfo>(preferences::getText(keyOf(bagAt(slot)))))
      bags[slot] = *kept;
}

void PVPBagsManager::store(CricketBagIds bag) const {
  const PVPCricketBagDropInfo& info = infoOf(bag);
  preferences::set(keyOf(bag), info.bagName.empty() ? std::string(kFree) : json::write(info));
}

bool PVPBagsManager::SlotOpenForEntry(CricketBagIds bag) const {
  return bag != CricketBagIds::none && infoOf(bag).bagName.empty();
}

void PVPBagsManager::AddBag(CricketBagIds bag) {
  constexpr int kHour = 60;
  if (bag == CricketBagIds::none) return;
  const BagKind& kind = kindOf(bag);
  const EconomyManager& economy = *EconomyManager::instance;
  const auto* config = economy.GetBagDropConfig().find(std::string(kind.id));
  const int wait = config ? config->unlockTime : 0;
  bags.at(static_cast<std::size_t>(bag)) = {.bagType = bag,
                                            .bagName = engine::text::upper(kind.id),
                                            .bagPrice = economy.GetBagUnlockPrice(kind.id, 0),
                                            .bagTimeToUnlockInSeconds = wait,
                                            .cardsInbag = kind.cards,
                                            .goldenCardProb = kind.goldenCards,
                                            .startTime = dates::format(now(), kBagTime),
                                            .endTime = dates::format(now() + wait * kMinute, kBagTime)};
  store(bag);
  PvPManager::instance->UpdateBagDropTimer();
  const bool isLong = wait > kHour;
  ModalPanel::Instance().Alert(
      fmt::format("You can open the bag after {} {}", isLong ? wait / kHour : wait, isLong ? "Hour" : "Minutes"));
}

void PVPBagsManager::CheckAndAddbagInTheSlot(CricketBagIds bag, const std::function<void()>& leave,
                                             const std::function<void()>& discarded) {
  if (SlotOpenForEntry(bag)) return AddBag(bag);
  const auto unlock = [this, bag, leave] {
    isThereAnyOfferForBags = true;
    offerBagType = bag;
    leave();
  };
  ModalPanel::Instance().Choice(
      fmt::format("Slot for {} is already full. \nUnlock both bags with tickets.", engine::text::upper(kindOf(bag).id)),
      "SLOT FULL", unlock, discarded, "UNLOCK", "CANCEL");
}

void PVPBagsManager::ResetBag(CricketBagIds bag) {
  bags.at(static_cast<std::size_t>(bag)) = {};
  store(bag);
  PvPManager::instance->UpdateBagDropTimer();
}

void PVPBagsManager::resetAll() {
  for (std::size_t slot = 0; slot < bags.size(); ++slot) ResetBag(bagAt(slot));
}

// Waiting.

bool PVPBagsManager::isReady(CricketBagIds bag) const { return !SlotOpenForEntry(bag) && now() > endOf(infoOf(bag)); }

std::int64_t PVPBagsManager::timeLeft(CricketBagIds bag) {
  PVPCricketBagDropInfo& info = bags.at(static_cast<std::size_t>(bag));
  const std::int64_t wait = info.bagTimeToUnlockInSeconds * kMinute, end = card_clock::endOf(wait, endOf(info));
  if (end != endOf(info)) {
    info.endTime = dates::format(end, kBagTime);
    store(bag);
  }
  return std::clamp<std::int64_t>(endOf(info) - now(), 0, wait);
}

int PVPBagsManager::elapsedTime(CricketBagIds bag) {
  return infoOf(bag).bagTimeToUnlockInSeconds - static_cast<int>(timeLeft(bag) / kMinute);
}

int PVPBagsManager::CostToOpen(CricketBagIds bag) {
  return EconomyManager::instance->GetBagUnlockPrice(kindOf(bag).id, elapsedTime(bag));
}

// Opening.

void PVPBagsManager::open(CricketBagIds bag, const std::vector<int>& paid, const std::function<void()>& opened) {
  if (opening) return;  // whoever presses twice has one bag
  const std::string id = kindOf(bag).id;
  const auto cover = PvPApisHandler::instance->coverWhile(paid.empty() ? "Processing Cards" : "Processing Purchase");
  const auto take = [this, bag, id, paid, opened, cover](const auto& content, const Status&) {
    if (!content) {
      ModalPanel::Instance().Alert("Server Error", "Not able to open the bag!\nTry again after some time", {});
      return;
    }
    MyDebug::_log("Bag recieved");
    {
      const preferences::Together together;
      EconomyManager& economy = *EconomyManager::instance;
      for (const int elapsed : paid) economy.UnlockBagDrop(id, elapsed);
      economy.UpdateWallet(content->wallet, true);
      ResetBag(bag);
      takeCards(content->unlockedCards);
    }
    opened();
  };
  opening = getbag({std::vector<std::string>(std::max<std::size_t>(paid.size(), 1), id), false}, take);
}
