#pragma once

#include "engine/graphics/texture.hpp"

/// What the crowd of the match at hand has brought along.
namespace crowd_art {

/// A shirt in each pixel: of the user's side, of the other one, of the ground, and of every day.
engine::TexturePtr wardrobe();
/// Those of the two sides, beside each other.
engine::TexturePtr flags();

}  // namespace crowd_art
