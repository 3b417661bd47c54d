#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "economy/store_item.hpp"
#include "engine/event.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

class StoreGridItem;
class StoreItem;
class TabButton;

/// The store: a tab of tiles each for tickets, coins and bags.
class StoreUIHandler : public engine::Single<StoreUIHandler> {
 public:
  /// For coins or tickets; a bag shows its cards instead.
  engine::Event<const StoreItem&> purchased;

  /// What can be paid for here, of a kind that is named as in `nameOf(ItemType)`.
  static std::vector<StoreItemData> onSale(std::string_view kind);
  /// Whether the player could pay for any such pack. The tickets' tab also has the room for them, which is none.
  static bool canBuy(ItemType pack);
  static engine::ui::Sprite pictureOf(std::string_view itemId) { return "store/" + std::string(itemId); }

  /// From any screen; nothing where there is none.
  static void open(ItemType tab);
  bool IsVisible() const { return GO_StoreScreen.isShown(); }
  /// `selectedTab` is one of `coinPacks`, `ticketPacks` and `bagPacks`. The realtime lobby sells no bags.
  void ShowStore(ItemType selectedTab, bool calledFromMp);
  void HideStore();
  void OnClickGridItem(const std::string& id);
  void OnRefreshGridItem(const std::string& id);
  void openItemShop();

  /// For a tile whose own checks have passed.
  void PurchaseItem(StoreItem& item);
  void ProcessTransaction();
  void ProcessBagTransaction();

  void ShowTicketSlotInfoPanel(int slotsToBeAdded);
  void HideTicketSlotInfoPanel() { GO_TicketSlotInfoPanel.hide(); }

 private:
  void wake() override;

  TabButton& tabOf(std::string_view id) const;
  StoreGridItem& gridOf(std::string_view id) const;
  void payForTickets(StoreItem& item);
  void buyBag();
  static void reportPurchase(const StoreItem& item);
  static void BuybagEvent(int coins, std::string_view bagId);

  engine::ui::Widget& GO_StoreScreen = widget<engine::ui::Widget>("storeScreen");
  engine::ui::Widget& GO_TicketSlotInfoPanel = widget<engine::ui::Widget>("ticketSlotInfo");
  engine::ui::Text& Txt_CurrentTicketSlotCapacity = widget<engine::ui::Text>("currentCapacity");
  engine::ui::Text& Txt_MaxTicketSlotCapacity = widget<engine::ui::Text>("maxCapacity");
  /// What is being bought, until it is paid.
  engine::Ref<StoreItem> selectedItem;
};
