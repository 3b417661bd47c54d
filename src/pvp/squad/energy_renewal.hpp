#pragma once

#include "core/wallet.hpp"
#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Offers energy to somebody who wants to play and has none: a full set for coins, or one point for a video.
class EnergyRenewal : public engine::Component {
 public:
  void RenewEnergy();
  void BuyEnergy();
  void CloseEnergyPopup() { popup.hide(); }
  /// One point for a video.
  static void PlayAd();
  /// He has seen it.
  static void Callback_AddEnergy();
  /// There is none to see.
  static void AlertForNoInternet();

 private:
  void wake() override;
  void PurchaseEnergy();
  void UpdateEnrgyUI(Wallet wallet, bool isPurchasedSuccessful);

  engine::ui::Widget& popup = widget<engine::ui::Widget>("purchaseEnergy");
  engine::ui::Text& energyCostText = widget<engine::ui::Text>("energyCost");
  engine::ui::Text& energyGainText = widget<engine::ui::Text>("energyGain");
};
