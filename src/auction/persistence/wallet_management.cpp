#include "auction/persistence/wallet_management.hpp"

#include "auction/game_controller.hpp"
#include "auction/game_model.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "economy/ads/ad_system.hpp"
#include "engine/text.hpp"
#include "hud/earn_wicket_screen.hpp"

namespace VazAuction {

void WalletManagement::GetInput(std::string_view amount) {
  const auto wanted = engine::text::toInt(amount);
  if (!model.hasBegun || !wanted || *wanted < 1) return;
  if (*wanted > coins) return view.screens->ShowAlert("you don't have enough coins");
  coins -= *wanted;
  topUp(*wanted);
}

void WalletManagement::topUp(int forCoins) {
  constexpr Rupees balanceMultiplier = 400;
  model.myTeam().BalanceValue += forCoins * balanceMultiplier;
  controller.saveData.saveDataNow();
}

void WalletManagement::AddCash() {
  if (!model.hasBegun) return;
  AdSystem::instance->ShowRewardedVideoV("RV_AuctionWallet", [this] { Callback_AddCash(); }, alertForNoInternet);
}

void WalletManagement::Callback_AddCash() {
  topUp(50'000);
  ModalPanel::Instance().Alert("Your auction wallet has been topped up!");
}

void WalletManagement::alertForNoInternet() { alertForNoVideo({}); }

}  // namespace VazAuction
