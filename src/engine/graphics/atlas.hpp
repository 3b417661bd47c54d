#pragma once

#include <vector>

#include "engine/graphics/texture.hpp"

namespace engine {

/// Several pictures side by side in one.
struct Atlas {
  TexturePtr texture;
  /// Left, bottom, width and height of each, as shares of the whole, in the order in which they were given.
  std::vector<vec4> areas;
};

/// Without gaps, into a square of `size` pixels, which is doubled until all fit.
Atlas packTextures(const std::vector<TexturePtr>& pictures, int size);

}  // namespace engine
