#include "pvp/bags.hpp"

#include "core/game_profile_manager.hpp"
#include "economy/bag_shop.hpp"
#include "pvp/pvp_apis_handler.hpp"
#include "pvp/pvp_manager.hpp"

namespace {

void open(const std::vector<Card>& cards) {
  PvPManager::instance->getCardCollection(true);
  PvPManager::instance->AddNewCardsInCollection(cards);
  PVPBagHolderManager::instance->ShowBagScreen();
  PvPBagsUIController::instance->SetPvpBagsForOpening(cards);
}

void buy(const std::string& bagId, const std::function<void(const Wallet*)>& answered) {
  const UserProfile& user = *GameProfileManager::instance->currentUser;
  const auto take = [answered](const auto& bag, const Status&) {
    if (bag) open(bag->unlockedCards);
    answered(bag ? &bag->wallet : nullptr);
  };
  PvPApisHandler& server = *PvPApisHandler::instance;
  server.run(server.getBagData({{bagId}, true}, user.userId, user.accessToken, take), engine::WhenHidden::goesOn);
}

}  // namespace

void joinBagShop() {
  BagShop::instance->hasTeam = [] { return PvPManager::instance->IsCardCollectionFetched(); };
  BagShop::instance->buy = buy;
}
