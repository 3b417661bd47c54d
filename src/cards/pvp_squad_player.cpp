#include "cards/pvp_squad_player.hpp"

#include "cards/pvp_manager.hpp"
#include "teams/player_info.hpp"
#include "teams/player_role_sprite_util.hpp"
#include "teams/team.hpp"

ENGINE_COMPONENT(PvPSquadPlayer)

void PvPSquadPlayer::RefreshCard(std::string_view keyname, std::string_view name, std::string_view role,
                                 const Card* card, bool opponent) {
  const PvPManager& cards = *PvPManager::instance;
  const bool isCaptain = opponent ? keyname == cards.oppTeam->captainPlayerInfo->keyName : keyname == cards.captain();
  playerName.text = std::string(name) + (role == "KEEPER" ? " (W)" : isCaptain ? " (C)" : "");
  roleImage.sprite = PlayerRoleSpriteUtil::getSprite(role);
  playerLevel.text = card ? "L" + std::to_string(card->level) : "";
  cardType.setShown(card);
  if (card) cardType.sprite = card->cardType == "common" ? "card/common" : "card/gold";
}
