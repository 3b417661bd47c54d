#include <memory>

#include "core/game_utility.hpp"
#include "core/player/game_profile_manager.hpp"
#include "core/player/user_profile.hpp"
#include "economy/economy_manager.hpp"
#include "economy/store/store_ui_handler.hpp"
#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Shows the player's coins and tickets, and follows every change.
class WalletItems : public engine::Component {
 public:
  void RefreshWalletUI(Wallet wallet);
  void OnSetProfile(const std::shared_ptr<UserProfile>& profile, bool /*onLogout*/) {
    RefreshWalletUI(profile->wallet);
  }
  // Open the store.
  void moreCoins();
  void moreTickets();

 private:
  void start() override;

  Text& Txt_Coins = widget<Text>("Txt_Coins");
  Text& Txt_Tickets = widget<Text>("Txt_Tickets");
};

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
