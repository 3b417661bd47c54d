#pragma once

#include <string_view>

#include "engine/ui/sprite.hpp"

/// The small picture that stands for a player's role.
class PlayerRoleSpriteUtil {
 public:
  /// "BATSMAN", "BOWLER", "KEEPER" or "ALL_ROUNDER"; empty for anything else.
  static engine::ui::Sprite getSprite(std::string_view playerRole);

 private:
  static inline const engine::ui::Sprite BATSMAN_spr = "PlayerRoleSprite/BATSMAN";
  static inline const engine::ui::Sprite BOWLER_spr = "PlayerRoleSprite/BOWLER";
  static inline const engine::ui::Sprite KEEPER_spr = "PlayerRoleSprite/KEEPER";
  static inline const engine::ui::Sprite ALL_ROUNDER_spr = "PlayerRoleSprite/ALL_ROUNDER";
};
