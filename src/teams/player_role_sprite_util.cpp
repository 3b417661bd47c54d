#include "teams/player_role_sprite_util.hpp"

#include <algorithm>
#include <array>

#include "core/my_debug.hpp"

engine::ui::Sprite PlayerRoleSpriteUtil::getSprite(std::string_view playerRole) {
  constexpr std::array<std::string_view, 4> kRoles{"BATSMAN", "BOWLER", "KEEPER", "ALL_ROUNDER"};
  if (std::ranges::find(kRoles, playerRole) == kRoles.end()) {
    MyDebug::log("NOT A PLAYER ROLE " + std::string(playerRole));
    return {};
  }
  return "PlayerRoleSprite/" + std::string(playerRole);
}
