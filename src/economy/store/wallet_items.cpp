#include "economy/store/wallet_items.hpp"

#include "core/game_utility.hpp"
#include "core/player/game_profile_manager.hpp"
#include "economy/economy_manager.hpp"
#include "economy/store/store_ui_handler.hpp"

ENGINE_COMPONENT(WalletItems, ACTIONS(moreCoins, moreTickets))

namespace {

void openStore(ItemType tab) {
  GameUtility::playButtonSound();
  StoreUIHandler::open(tab);
}

}  // namespace

void WalletItems::start() {
  EconomyManager::instance->OnWalletUpdate.join(*this, &WalletItems::RefreshWalletUI);
  if (!GameProfileManager::instance) return;
  GameProfileManager::instance->OnSetUserProfile.join(*this, &WalletItems::OnSetProfile);
  RefreshWalletUI(EconomyManager::instance->wallet());
}

void WalletItems::RefreshWalletUI(Wallet wallet) {
  Txt_Coins.text = wallet.getCoins();
  Txt_Tickets.text = wallet.getTickets();
}

void WalletItems::moreCoins() { openStore(ItemType::coinPacks); }
void WalletItems::moreTickets() { openStore(ItemType::ticketPacks); }
