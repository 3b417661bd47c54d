#include "pvp/squad/player_card_ui.hpp"

#include <algorithm>

#include "pvp/pvp_manager.hpp"
#include "teams/player_role_sprite_util.hpp"

ENGINE_COMPONENT(PlayerCardUI)

void PlayerCardUI::RefreshCard(const Card& card) {
  _card = card;
  PvPManager::SetPlayerCountryCard(_playerImage, card.cardType, card.keyname);
  playerRole.sprite = PlayerRoleSpriteUtil::getSprite(PvPManager::GetCurrentPlayerType(card.keyname));
  _playerName.text = PvPManager::GetCurrentPlayerShortName(card.keyname);
  _playerLevel.text = "LEVEL " + std::to_string(card.level);
  const int needed = card.copiesForUpgrade();
  playerCards.text = card.isAtTopLevel() ? "MAX" : std::to_string(card.noOfCards) + "/" + std::to_string(needed);
  _slider.fill = needed > 0 ? std::min(1.0f, static_cast<float>(card.noOfCards) / static_cast<float>(needed)) : 1;
  _upgradecard.setShown(card.hasCopiesForUpgrade());
}

void PlayerCardUI::ChangeCardAddRemoveImage(bool isInPlayingXI) {
  addRemove.icon = isInPlayingXI ? "icon/minus" : "icon/plus";
  addRemove.text = isInPlayingXI ? "Remove" : "Add";
  addRemove.showsText = false;
  addRemove.setStyle(isInPlayingXI ? "minus" : "plus");
  addRemove.show();
}
