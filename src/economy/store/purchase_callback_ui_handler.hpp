#pragma once

#include <string_view>

#include "core/player/user_profile.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// Tells the player how a purchase or an unlock ended, in every scene. The menu's advertisements are hidden while it is
/// open.
class PurchaseCallbackUIHandler : public engine::Single<PurchaseCallbackUIHandler> {
 public:
  bool IsVisible() const { return GO_PurchaseSuccessful.isShown(); }
  void ShowPurchaseSuccessfulPopup(const engine::ui::Sprite& icon, std::string_view reward, std::string_view name,
                                   ItemType type);
  /// Does not bring the advertisements back: the screen below decides that.
  void HidePurchaseSuccessfulPopup();
  void ShowPurchaseFailedPopup();
  void ShowPurchaseFailed_InsufficientCurrency_Popup(Currency currency);

 private:
  static void fail(std::string_view title, std::string_view message);

  Widget& GO_PurchaseSuccessful = widget<Widget>("purchaseSuccessful");
  Text& Txt_Reward = widget<Text>("reward");
  Text& Txt_ItemName = widget<Text>("itemName");
  Image& Img_ItemIcon = widget<Image>("itemIcon");
};
