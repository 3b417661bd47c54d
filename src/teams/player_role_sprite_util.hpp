#pragma once

#include <string_view>

#include "engine/ui/sprite.hpp"

/// Finds the icon for a player's role.
class PlayerRoleSpriteUtil {
 public:
  /// The icon for "BATSMAN", "BOWLER", "KEEPER" or "ALL_ROUNDER"; empty for any other role.
  static engine::ui::Sprite getSprite(std::string_view playerRole);

 private:
  static inline const engine::ui::Sprite BATSMAN_spr = "PlayerRoleSprite/BATSMAN";
  static inline const engine::ui::Sprite BOWLER_spr = "PlayerRoleSprite/BOWLER";
  static inline const engine::ui::Sprite KEEPER_spr = "PlayerRoleSprite/KEEPER";
  static inline const engine::ui::Sprite ALL_ROUNDER_spr = "PlayerRoleSprite/ALL_ROUNDER";
};
