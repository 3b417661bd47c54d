#pragma once

#include <string_view>

#include "economy/coin_management.hpp"

/// A network whose videos pay coins for special shots. It tells of itself in texts.
struct AppLovinIncentVideoAds {
  static void onAppLovinEventReceived(std::string_view ev) {
    constexpr int kCoins = 50;  // whatever the network says it is worth
    if (ev.find("REWARDAPPROVEDINFO") != ev.npos) CoinManagement::instance->addCoins(kCoins);
  }
};
