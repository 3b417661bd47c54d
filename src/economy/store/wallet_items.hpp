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

  engine::ui::Text& Txt_Coins = widget<engine::ui::Text>("Txt_Coins");
  engine::ui::Text& Txt_Tickets = widget<engine::ui::Text>("Txt_Tickets");
};
