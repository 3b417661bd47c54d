#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "core/user_profile.hpp"
#include "engine/event.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

enum class MenuButtonsName;
class MenuBtnItem;
class PopupHandler;

/// The frame of the main screen: the player's coins and tickets, the buttons of the modes in their places, and the gate
/// that each mode's entry passes first.
class MenuUIManager : public engine::Single<MenuUIManager> {
 public:
  /// False: something is missing, and buttons must show it.
  static inline engine::Event<bool> OnInternetRefresh, OnLoginRefresh;

  /// Plain digits: the daily bonus counts on from them.
  engine::ui::Text& Txt_Coins = widget<engine::ui::Text>("coins");
  engine::ui::Text& Txt_Tickets = widget<engine::ui::Text>("tickets");
  engine::Ref<PopupHandler> InfoGraphicPopup;

  /// True where a dialog has said why the mode, a name of `MenuButtonsName`, cannot be opened now.
  bool ShowNoInternetORGuestProfilePopup(std::string_view currentmode, bool checkOnlyNet);
  void ShowErrorPopup();
  void OnClickRetryInternet();
  engine::Routine CheckInternet(float waitbeforePing, bool enableNoNetPopup);
  bool IsNoInternetPopupEnabled() const { return retryNetPopup.isShown(); }
  void ShowBuildUpdateWarning(const std::function<void()>& Onclose) { Onclose(); }

  void RefreshEconomyUI(Wallet wallet);
  void SetupWinningTexts();
  void SetButtonsPositions();
  /// Null where the screen has none.
  MenuBtnItem* buttonOf(MenuButtonsName mode) const;

  // Buttons of the frame. The card mode's screens press some of them, too.
  void OnClickBG();
  /// What explains coins or tickets lies over the menu.
  bool isInfoOpen() const;
  void OnClickTicketsInfo();
  void OnClickCoinsInfo();
  void OnClickStore();
  void OnClickAddCoins();
  void OnClickAddTickets();
  void OnClickAddBags();
  void OnClickAddEnergy();
  void OnClickZCLButton() {}

 private:
  void enable() override;
  void start() override;
  void appPaused(bool paused) override;
  void appFocus(bool focus) override;
  void refreshInForeground();
  void openStore(ItemType tab);

  engine::ui::Widget& ticketsInfoPanel = widget<engine::ui::Widget>("ticketsInfoPanel");
  engine::ui::Widget& coinsInfoPanel = widget<engine::ui::Widget>("coinsInfoPanel");
  engine::ui::Text& TxtTicketsInfo = widget<engine::ui::Text>("ticketsInfo");
  engine::ui::Widget& ticketCapacity = widget<engine::ui::Widget>("ticketCapacity");
  engine::ui::Panel& ImgTicketCapacityBar = widget<engine::ui::Panel>("ticketCapacityBar");
  engine::ui::Text& TxtMaxCapacityReached = widget<engine::ui::Text>("maxCapacityReached");
  engine::ui::Widget& retryNetPopup = widget<engine::ui::Widget>("retryNetPopup");
  std::vector<engine::ui::Widget*> slots = widgets<engine::ui::Widget>("slot");
};
