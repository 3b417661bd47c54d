#include "economy/store/store_grid_item.hpp"

#include <fmt/format.h>

#include "core/bag_kinds.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/dialogs/notification_message.hpp"
#include "core/game_utility.hpp"
#include "economy/economy_manager.hpp"
#include "economy/store/store_ui_handler.hpp"
#include "engine/scene.hpp"
#include "engine/services_store.hpp"
#include "engine/text.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(StoreItem, ACTIONS(OnClickBuy, OnClickInfo))
ENGINE_COMPONENT(StoreGridItem)

namespace {

/// Describes what one purchase contains.
std::string contentsOf(const StoreItemData& item, int value) {
  if (item.type == ItemType::ticketSlots) return {};
  if (const BagKind* bag = findBag(item.id)) return fmt::format("{} cards\n{} gold", bag->cards, bag->gold);
  return "x" + std::to_string(value);
}

/// The price in real money, as the shop of the platform writes it. Empty without such a shop.
std::string shopPriceOf(const std::string& id) {
  for (const engine::store::Product& product : engine::store::products())
    if (product.id == id) return product.price;
  return {};
}

}  // namespace

void StoreItem::SetUI(const StoreItemData& item) {
  configData = item;
  TxtName.text = item.name;
  ImgIcon.sprite = StoreUIHandler::pictureOf(item.id);
  const PayToBuyObject* offer = chooseOffer();
  if (!offer) return MyDebug::logError(" Key is not found in IAP dict in Store config  " + item.id);
  value = offer->value;
  rewardId = offer->rewardId;
  price = currency == Currency::IAP ? shopPriceOf(item.id) : std::to_string(offer->price);
  showPrice();
}

const PayToBuyObject* StoreItem::chooseOffer() {
  for (const Currency each : {Currency::IAP, Currency::Coins, Currency::Tickets}) {
    currency = each;
    if (const auto* offer = configData.purchase.find(std::string(nameOf(each)))) return offer;
  }
  return nullptr;
}

void StoreItem::showPrice() {
  const bool isForMoney = currency == Currency::IAP, isForSale = !price.empty();
  BtnBuy.interactable = isForSale;
  loadingIcon.setShown(!isForSale);
  glowImage.setShown(isForSale);
  ImgIcon.opacity = isForSale ? 1 : 0.5f;
  ImgCurrency.sprite = EconomyManager::GetCurrencyIcon(currency);
  ImgCurrency.setShown(!isForMoney);
  TxtPrice.text = price;
  TxtPrice.setShown(isForSale);

  const bool isSlot = configData.type == ItemType::ticketSlots;
  info.setShown(isSlot);
  TxtVal.text = contentsOf(configData, value);
  if (isSlot && economy().IsSlotMaxedOut()) GrayOutBuyButton();
}

void StoreItem::GrayOutBuyButton() {
  BtnBuy.setStyle("soldOut");
  ImgCurrency.hide();
  TxtPrice.text = "MAX";
}

void StoreItem::OnClickBuy() {
  GameUtility::playButtonSound();
  if (configData.type == ItemType::ticketPacks && !economy().SlotCheck(value)) return;
  if (configData.type == ItemType::ticketSlots && economy().IsSlotMaxedOut())
    return NotificationMessage::tell("Ticket Capacity Already Upgraded to Max");
  const int cost = currency == Currency::IAP ? 0 : configData.purchase.find(std::string(nameOf(currency)))->price;
  if (economy().wallet().Get(currency) < cost)
    return NotificationMessage::tell(currency == Currency::Tickets
                                         ? "Not enough tickets. Cups and the daily rewards bring some"
                                         : "Not enough coins. Finish matches to earn some");
  StoreUIHandler::instance->PurchaseItem(*this);
}

void StoreItem::OnClickInfo() {
  GameUtility::playButtonSound();
  StoreUIHandler::instance->ShowTicketSlotInfoPanel(value);
}

void StoreGridItem::Show(const std::vector<StoreItemData>& storeItemsData, bool resetPos) {
  if (resetPos) ResetPosition();
  object.show();
  destroyChildren(object);
  for (const StoreItemData& item : storeItemsData)
    engine::build("store_tile", object).component<StoreItem>().SetUI(item);
}

void StoreGridItem::Refresh() {
  for (StoreItem* item : storeItems()) item->refreshUI();
}
