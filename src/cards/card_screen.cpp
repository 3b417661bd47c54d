#include "cards/pvp_manager.hpp"
#include "engine/component.hpp"
#include "shell/menu_screens.hpp"

/// Belongs on each of the card mode's screens in the menu. When the player signs out, or another one signs in, it leads
/// back to the main screen, because what the screen shows was the first player's.
class CardScreen : public engine::Component {
  void wake() override;
};

ENGINE_COMPONENT(CardScreen)

void CardScreen::wake() {
  PvPManager::instance->playerChanged.join(*this, [this] {
    MenuScreens& menu = *MenuScreens::instance;
    if (object.isActive()) menu.ShowScreen(menu.mainmenuAnim);
  });
}
