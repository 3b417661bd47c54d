#pragma once

#include <vector>

#include "engine/graphics/texture.hpp"
#include "engine/random.hpp"

/// Joins the pictures of single people into the strip that a row of seats shows.
struct CrowdSpriteGenerator {
  /// Joins the sprites to one transparent picture, side by side from the lower left corner.
  static engine::TexturePtr MergeSprite(const std::vector<engine::TexturePtr>& sprites);
  static void Shuffle(std::vector<engine::TexturePtr>& orgList) { engine::looseRandom().shuffle(orgList); }
};
