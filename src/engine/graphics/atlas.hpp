#pragma once

#include <vector>

#include "engine/graphics/texture.hpp"

namespace engine {

/// One texture that holds several pictures side by side.
struct Atlas {
  TexturePtr texture;
  /// The place of each picture, in the order in which they were given: left, bottom, width and height as shares of the
  /// texture.
  std::vector<vec4> areas;
};

/// Packs the pictures without gaps into a square of `size` pixels. The size is doubled until all fit.
Atlas packTextures(const std::vector<TexturePtr>& pictures, int size);

}  // namespace engine
