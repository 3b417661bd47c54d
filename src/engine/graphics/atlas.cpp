#include "engine/graphics/atlas.hpp"

#include <algorithm>
#include <numeric>
#include <optional>

namespace engine {

namespace {

/// The lower left corner of each picture, placed in rows from the highest picture to the lowest. Nothing if the square
/// is too small.
std::optional<std::vector<glm::ivec2>> shelve(const std::vector<TexturePtr>& pictures, int size) {
  std::vector<std::size_t> order(pictures.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, std::greater(), [&](std::size_t i) { return pictures[i]->height(); });

  std::vector<glm::ivec2> corners(pictures.size());
  glm::ivec2 next{0};
  int top = 0;
  for (const std::size_t i : order) {
    const Texture& picture = *pictures[i];
    if (next.x + picture.width() > size) next = {0, top};
    top = std::max(top, next.y + picture.height());
    if (picture.width() > size || top > size) return std::nullopt;
    corners[i] = next;
    next.x += picture.width();
  }
  return corners;
}

}  // namespace

Atlas packTextures(const std::vector<TexturePtr>& pictures, int size) {
  const auto corners = shelve(pictures, size);
  if (!corners) return packTextures(pictures, std::max(1, size * 2));
  Atlas atlas{std::make_shared<Texture>("atlas", size, size), {}};
  for (std::size_t i = 0; i < pictures.size(); ++i) {
    const Texture& picture = *pictures[i];
    const glm::ivec2 at = (*corners)[i];
    atlas.texture->copyPixels(picture, 0, 0, picture.width(), picture.height(), at.x, at.y);
    atlas.areas.push_back(vec4(at, picture.width(), picture.height()) / static_cast<float>(size));
  }
  return atlas;
}

}  // namespace engine
