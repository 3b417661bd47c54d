#pragma once

#include <string_view>

#include "core/modal_panel.hpp"
#include "core/user_profile.hpp"
#include "engine/global.hpp"
#include "engine/text.hpp"
#include "engine/ui/widget.hpp"

/// Tells how a purchase ended. There is no panel for a good end yet.
class PurchaseCallbackUIHandler {
 public:
  static inline engine::Global<PurchaseCallbackUIHandler> instance;

  void ShowPurchaseSuccessfulPopup(const engine::ui::Sprite& /*icon*/, std::string_view /*reward*/,
                                   std::string_view /*name*/, ItemType /*type*/) {}
  void ShowPurchaseFailedPopup() {
    ModalPanel::Instance().Alert("PURCHASE FAILED", "Something went wrong. Please try again.", {}, "OK");
  }
  void ShowPurchaseFailed_InsufficientCurrency_Popup(Currency currency) {
    const char* const message = "Insufficient {0} to upgrade.\nPlaying matches will earn more.";
    ModalPanel::Instance().Alert("UPGRADE FAILED", engine::text::replaced(message, "{0}", nameOf(currency)), {}, "OK");
  }
};
