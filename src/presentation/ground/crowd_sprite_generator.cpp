#include "presentation/ground/crowd_sprite_generator.hpp"

#include <algorithm>

engine::TexturePtr CrowdSpriteGenerator::MergeSprite(const std::vector<engine::TexturePtr>& sprites) {
  int width = 0, height = 0;
  for (const auto& sprite : sprites) width += sprite->width(), height = std::max(height, sprite->height());
  auto merged = std::make_shared<engine::Texture>("merged", width, height);
  int x = 0;
  for (const auto& sprite : sprites) {
    merged->copyPixels(*sprite, 0, 0, sprite->width(), sprite->height(), x, 0);
    x += sprite->width();
  }
  return merged;
}
