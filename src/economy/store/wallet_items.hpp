#pragma once

#include <memory>

#include "core/player/user_profile.hpp"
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
