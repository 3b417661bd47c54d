#include "cards/dashboard/pvp_store.hpp"

#include <fmt/format.h>

#include <array>

#include "cards/pvp_manager.hpp"
#include "core/game_utility.hpp"
#include "core/requests/web_request.hpp"
#include "economy/store/store_grid_item.hpp"
#include "economy/store/store_ui_handler.hpp"
#include "engine/scene.hpp"
#include "shell/menu_screens.hpp"
#include "shell/no_internet_handler.hpp"
#include "shell/widgets/tabs.hpp"

ENGINE_COMPONENT(PvPStore, ACTIONS(backFromStoreScreen, OnOkButton))

namespace {

constexpr std::array kShelves{ItemType::bagPacks, ItemType::coinPacks};

}  // namespace

void PvPStore::wake() {
  for (const ItemType tab : kShelves)
    anchor(nameOf(tab)).component<TabButton>().OnClickTab = [this](const std::string& id) { fill(id); };
  StoreUIHandler::instance->purchased.join(*this, [this](const StoreItem& item) {
    if (object.isActive() && !StoreUIHandler::instance->IsVisible()) BackFromStoreIAP(item);
  });
}

void PvPStore::open(ItemType tab) {
  NoInternetHandler::NoInternetHandlerChoice(
      [tab] {
        if (!instance) engine::build("card_store", MenuScreens::instance->object);
        instance->show(tab);
      },
      [tab] { open(tab); }, {}, WebRequestConstants::no_internet_heading, WebRequestConstants::no_internet_message,
      false);
}

void PvPStore::show(ItemType tab) {
  MenuScreens::instance->ShowScreen(object);
  coinsShowScreen.hide();
  // The prices of an economy server count from the second start on. Until then there are no bags for sale.
  const bool hasBags = !StoreUIHandler::onSale(nameOf(ItemType::bagPacks)).empty();
  anchor(nameOf(ItemType::bagPacks)).setShown(hasBags);
  if (!hasBags) tab = ItemType::coinPacks;
  anchor("tabs").component<TabGroup>().OnTabSelected(anchor(nameOf(tab)).component<TabButton>());
  fill(nameOf(tab));
}

void PvPStore::fill(std::string_view tab) {
  anchor(tab).component<TabButton>().tabView->component<StoreGridItem>().Show(StoreUIHandler::onSale(tab), true);
}

void PvPStore::BackFromStoreIAP(const StoreItem& pack) {
  coinPackName.text = pack.configData.name;
  coinPackImage.sprite = StoreUIHandler::pictureOf(pack.configData.id);
  coinPackText.text = fmt::format("YOU GOT {} COINS", pack.value);
  coinsInWallet.text = std::to_string(PvPManager::GetCoinsFromWallet());
  coinsShowScreen.show();
}

void PvPStore::OnOkButton() {
  GameUtility::playButtonSound();
  coinsShowScreen.hide();
}

void PvPStore::backFromStoreScreen() {
  GameUtility::playButtonSound();
  MenuScreens::instance->goBack();
}
