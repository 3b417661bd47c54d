#pragma once

#include <string_view>

#include "engine/ui/sprite.hpp"

/// The small picture that stands for a player's role.
struct PlayerRoleSpriteUtil {
  /// "BATSMAN", "BOWLER", "KEEPER" or "ALL_ROUNDER"; empty for anything else.
  static engine::ui::Sprite getSprite(std::string_view playerRole);
};
