#pragma once

#include <string_view>

#include "auction/element.hpp"

namespace VazAuction {

/// Tops the user's purse up, from the first turn on: by coins of the auction's own, or for a video.
class WalletManagement : public Element {
 public:
  using Element::Element;

  /// How many coins can still be changed. They are kept with the auction.
  int coins = 50'000;

  /// Changes so many coins, as the user has written it.
  void GetInput(std::string_view amount);
  /// Asks for a video.
  void AddCash();

 private:
  void Callback_AddCash();
  static void alertForNoInternet();
  void topUp(int forCoins);
};

}  // namespace VazAuction
