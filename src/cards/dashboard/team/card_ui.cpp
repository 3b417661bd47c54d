#include "cards/dashboard/team/card_ui.hpp"

#include "cards/pvp_manager.hpp"
#include "cards/squad/player_card_ui.hpp"

ENGINE_COMPONENT(CardUI)

void CardUI::wake() {
  for (engine::ui::Button* button : {&object.getBelow<PlayerCardUI>()->button, &plusImage})
    button->pressed.join(*this, [this] { pressed.raise(); });
}

void CardUI::show(std::string_view keyname, bool isCaptain) {
  keyName_ = keyname;
  const Card* card = PvPManager::instance->findCard(keyname);
  PlayerCardUI& tile = *object.getBelow<PlayerCardUI>();
  tile.object.setShown(card);
  plusImage.setShown(!card);
  playerOrderCount.hide();
  if (!card) return;
  tile.RefreshCard(*card);
  tile.button.interactable = true;
  tile.button.text = keyname;  // a double click that swaps two cards does not press the one that comes here
  tile.button.showsText = false;
  tile.captainMark.setShown(isCaptain);
}

void CardUI::showOrder(std::string_view number) {
  const bool isGhost = number == "-";
  playerOrderCount.show();
  playerOrderCount.text = number;
  PlayerCardUI& tile = *object.getBelow<PlayerCardUI>();
  tile.button.interactable = !isGhost;
  tile.button.opacity = isGhost ? 0.35f : 1;
}

void CardUI::highLight(bool isChosen) {
  highLighter.setShown(isChosen);
  object.getBelow<PlayerCardUI>()->button.selected = isChosen;
}
