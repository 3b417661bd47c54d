#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "core/player/user_profile.hpp"
#include "engine/event.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/widget.hpp"

enum class MenuButtonsName;
class MenuBtnItem;
class PopupHandler;

/// The frame of the main screen: the player's coins and tickets, the buttons of the modes in their places, and the
/// check that each mode makes before it opens.
class MenuUIManager : public engine::Single<MenuUIManager> {
 public:
  /// Raised when the connection, or the login, was checked. False means that it is missing, and the buttons must show
  /// that.
  static inline engine::Event<bool> OnInternetRefresh, OnLoginRefresh;

  /// Must only contain digits, because the daily reward reads this number and counts on from it.
  Text& Txt_Coins = widget<Text>("coins");
  Text& Txt_Tickets = widget<Text>("tickets");
  engine::Ref<PopupHandler> InfoGraphicPopup;

  /// Checks whether a mode can be opened. `currentmode` is a name of `MenuButtonsName`. Where it cannot, a dialog says
  /// why, and the result is true.
  bool ShowNoInternetORGuestProfilePopup(std::string_view currentmode, bool checkOnlyNet);
  void ShowErrorPopup();
  void OnClickRetryInternet();
  engine::Routine CheckInternet(float waitbeforePing, bool enableNoNetPopup);
  bool IsNoInternetPopupEnabled() const { return retryNetPopup.isShown(); }
  void ShowBuildUpdateWarning(const std::function<void()>& Onclose) { Onclose(); }

  void RefreshEconomyUI(Wallet wallet);
  void SetupWinningTexts();
  void SetButtonsPositions();
  /// The button of a mode, or null where the main screen has none.
  MenuBtnItem* buttonOf(MenuButtonsName mode) const;

  // Buttons of the frame. The card mode's screens press some of them, too.
  void OnClickBG();
  /// True while the explanation of coins or tickets is open.
  bool isInfoOpen() const;
  void OnClickTicketsInfo();
  void OnClickCoinsInfo();
  void OnClickStore() { openStore(ItemType::ticketPacks); }
  void OnClickAddCoins() { openStore(ItemType::coinPacks); }
  void OnClickAddTickets() { openStore(ItemType::ticketPacks); }
  void OnClickAddBags() { openStore(ItemType::bagPacks); }
  void OnClickAddEnergy();
  void OnClickZCLButton() {}

 private:
  void enable() override { SetButtonsPositions(); }
  void start() override;
  void appPaused(bool paused) override;
  void appFocus(bool focus) override;
  void refreshInForeground();
  void openStore(ItemType tab);

  Widget& ticketsInfoPanel = widget<Widget>("ticketsInfoPanel");
  Widget& coinsInfoPanel = widget<Widget>("coinsInfoPanel");
  Button& coinsInfo = widget<Button>("coinsInfo");
  Button& ticketsButton = widget<Button>("ticketsButton");
  Text& TxtTicketsInfo = widget<Text>("ticketsInfo");
  Widget& ticketCapacity = widget<Widget>("ticketCapacity");
  engine::ui::Panel& ImgTicketCapacityBar = widget<engine::ui::Panel>("ticketCapacityBar");
  Text& TxtMaxCapacityReached = widget<Text>("maxCapacityReached");
  Widget& retryNetPopup = widget<Widget>("retryNetPopup");
  std::vector<Widget*> slots = widgets<Widget>("slot");
};
