#include "cards/card_screen.hpp"

#include "cards/pvp_manager.hpp"
#include "shell/menu_screens.hpp"

ENGINE_COMPONENT(CardScreen)

void CardScreen::wake() {
  PvPManager::instance->playerChanged.join(*this, [this] {
    MenuScreens& menu = *MenuScreens::instance;
    if (object.isActive()) menu.ShowScreen(menu.mainmenuAnim);
  });
}
