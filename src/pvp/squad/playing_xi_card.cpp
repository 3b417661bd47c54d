#include "pvp/squad/playing_xi_card.hpp"

#include "pvp/pvp_manager.hpp"
#include "teams/player_role_sprite_util.hpp"

ENGINE_COMPONENT(PlayingXICard)

void PlayingXICard::SetOrRefreshPlayingXICard(const Card* card, bool isCaptain, bool isSelected) {
  details.setShown(card);
  button.interactable = card;
  button.selected = isSelected;
  if (!card) return;
  cardImage.sprite = card->isGold() ? "card/gold" : "card/common";
  playerRole.sprite = PlayerRoleSpriteUtil::getSprite(PvPManager::GetCurrentPlayerType(card->keyname));
  playerName.text = PvPManager::GetCurrentPlayerShortName(card->keyname);
  playerLevel.text = "L" + std::to_string(card->level);
  captainImage.setShown(isCaptain);
}
