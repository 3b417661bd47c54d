#pragma once

#include <string>
#include <vector>

#include "economy/store/store_item.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/lists.hpp"

/// A tile of the store: one item with its price in one currency.
class StoreItem : public engine::Component {
 public:
  StoreItemData configData;
  Currency currency = Currency::IAP;
  /// How many coins, tickets or other units one purchase gives.
  int value = 0;
  std::string rewardId;
  /// The price as the tile shows it; empty where the item cannot be paid for here.
  std::string price;

  void SetUI(const StoreItemData& item);
  void refreshUI() { SetUI(configData); }
  void GrayOutBuyButton();
  void OnClickBuy();
  void OnClickInfo();

 private:
  const PayToBuyObject* chooseOffer();
  void showPrice();

  Image& ImgIcon = widget<Image>("icon");
  Text& TxtName = widget<Text>("itemName");
  Text& TxtVal = widget<Text>("value");
  Text& TxtPrice = widget<Text>("price");
  Image& ImgCurrency = widget<Image>("currency");
  Widget& glowImage = widget<Widget>("glow");
  Button& BtnBuy = widget<Button>("buy");
  Widget& info = widget<Widget>("info");
  /// Shown in place of a price where the item is not for sale here.
  Widget& loadingIcon = widget<Widget>("notForSale");
};

/// The tiles on one tab of the store.
class StoreGridItem : public engine::Component {
 public:
  void Show(const std::vector<StoreItemData>& storeItemsData, bool resetPos);
  void Refresh();
  void Hide() { object.hide(); }
  void ResetPosition() { gridView.setPosition(0); }

 private:
  std::vector<StoreItem*> storeItems() const { return object.allBelow<StoreItem>(); }

  Scroll& gridView = dynamic_cast<Scroll&>(object);
};
