#include "economy/store/inventory_management.hpp"

#include "core/dialogs/modal_panel.hpp"
#include "core/game_utility.hpp"
#include "economy/store/coin_management.hpp"
#include "economy/store/inventory_data.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/ui/controls.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(InventoryManagement, ACTIONS(Hide))

namespace {

constexpr int kPack = 5, kMost = 99;

InventoryData& owned() { return *InventoryData::instance; }
CoinManagement& purse() { return *CoinManagement::instance; }

}  // namespace

void InventoryManagement::start() {
  purse().grantDaily();
  for (const SpecialItem& item : kSpecialItems)
    if (item.isUsed) addTile(item);
}

void InventoryManagement::addTile(const SpecialItem& item) {
  namespace ui = engine::ui;
  engine::Object& tile = engine::build("special_item", items);
  widgetBelow<ui::Text>(tile, "itemName").text = item.name;
  widgetBelow<ui::Text>(tile, "price").text = " x" + std::to_string(item.price);
  widgetBelow<ui::Image>(tile, "icon").sprite = item.icon;
  widgetBelow<ui::Button>(tile, "buy").pressed.join(*this, [this, &item] { buy(item); });
  tiles.push_back({&item, &widgetBelow<ui::Text>(tile, "count")});
}

void InventoryManagement::Show() {
  purse().grantDaily();  // the game may be open since yesterday
  owned().getInventory();
  refreshCoinStatus();
  refreshCounts();
  shop.show();
}
void InventoryManagement::Hide() {
  GameUtility::playButtonSound();
  shop.hide();
}

void InventoryManagement::refreshCoinStatus() { coinStatus.text = std::to_string(purse().coins_); }
void InventoryManagement::refreshCounts() {
  for (const Tile& tile : tiles) tile.count->text = std::to_string(owned().*tile.item->count);
}

void InventoryManagement::buy(const SpecialItem& item) {
  GameUtility::playButtonSound();
  ModalPanel& dialog = ModalPanel::Instance();
  const std::string name(item.name);
  if (owned().*item.count + kPack > kMost)
    dialog.Alert("You can not have more than 99 " + name + " in your stash.", GameUtility::playButtonSound);
  else if (purse().coins_ < item.price)
    dialog.Alert("You do not have enough of these coins. Each day that you play brings 50.",
                 GameUtility::playButtonSound);
  else
    dialog.Choice(
        "Do you really want to buy 5 " + name + " ?", [this, &item] { take(item); }, GameUtility::playButtonSound);
}

void InventoryManagement::take(const SpecialItem& item) {
  GameUtility::playButtonSound();
  const engine::preferences::Together paidAndOwned;
  owned().*item.count += kPack;
  engine::preferences::set(item.key, owned().*item.count);
  purse().setCoins(purse().coins_ - item.price);
  refreshCounts();
}
