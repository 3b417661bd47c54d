#include "teams/player_role_sprite_util.hpp"

#include "core/debugging/my_debug.hpp"

engine::ui::Sprite PlayerRoleSpriteUtil::getSprite(std::string_view playerRole) {
  if (playerRole == "BATSMAN") return BATSMAN_spr;
  if (playerRole == "BOWLER") return BOWLER_spr;
  if (playerRole == "KEEPER") return KEEPER_spr;
  if (playerRole == "ALL_ROUNDER") return ALL_ROUNDER_spr;
  MyDebug::log("NOT A PLAYER ROLE " + std::string(playerRole));
  return {};
}
