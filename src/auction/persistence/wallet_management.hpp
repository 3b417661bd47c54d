#pragma once

#include <string_view>

#include "auction/element.hpp"

namespace VazAuction {

/// Adds money to the user's purse, from the first turn on: for the auction's own coins, or for a video.
class WalletManagement : public Element {
 public:
  using Element::Element;

  /// Coins that the user can still exchange. They are saved with the auction.
  int coins = 50'000;

  /// Exchanges as many coins as the user has typed.
  void GetInput(std::string_view amount);
  /// Offers a video for money.
  void AddCash();

 private:
  void Callback_AddCash();
  static void alertForNoInternet();
  void topUp(int forCoins);
};

}  // namespace VazAuction
