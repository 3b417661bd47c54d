#pragma once

#include "core/player/wallet.hpp"
#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// The popup for a player who wants to play without energy. It offers a full set for coins, or one point for watching a
/// video.
class EnergyRenewal : public engine::Component {
 public:
  void RenewEnergy();
  void BuyEnergy();
  void CloseEnergyPopup() { popup.hide(); }
  /// Shows a video, which brings one point.
  static void PlayAd();
  /// Gives the point once the player has watched the video.
  static void Callback_AddEnergy();
  /// Tells the player that there is no video to watch.
  static void AlertForNoInternet();

 private:
  void wake() override;
  void PurchaseEnergy();
  void showGain();
  void UpdateEnrgyUI(Wallet wallet, bool isPurchasedSuccessful);

  Widget& popup = widget<Widget>("purchaseEnergy");
  Text& energyCostText = widget<Text>("energyCost");
  Text& energyGainText = widget<Text>("energyGain");
};
