#include "pvp/bags.hpp"

#include "core/game_profile_manager.hpp"
#include "economy/bag_shop.hpp"
#include "pvp/pvp_manager.hpp"

namespace {

void open(const std::vector<Card>& cards) {
  PvPManager::instance->getCardCollection(false);
  PvPManager::instance->AddNewCardsInCollection(cards);
  PVPBagHolderManager::instance->ShowBagScreen();
  PvPBagsUIController::instance->SetPvpBagsForOpening(cards);
}

void buy(const std::string& bagId, const std::function<void(const Wallet*)>& answered) {
  const UserProfile& user = *GameProfileManager::instance->currentUser;
  PvPApisHandler::instance->getBagData({{bagId}, true}, user.userId, user.accessToken,
                                       [answered](const PvpBagResponseData* bag) {
                                         if (bag) open(bag->unlockedCards);
                                         answered(bag ? &bag->wallet : nullptr);
                                       });
}

}  // namespace

void joinBagShop() {
  BagShop::instance->hasTeam = [] { return PvPManager::instance->IsCardCollectionFetched(); };
  BagShop::instance->buy = buy;
}
