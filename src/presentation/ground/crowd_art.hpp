#pragma once

#include "engine/graphics/texture.hpp"

/// Pictures of what the crowd of the current match wears and waves.
namespace crowd_art {

/// A texture with a shirt's colour in each pixel: shirts of the user's side, of the other side, of the ground's
/// members, and everyday ones.
engine::TexturePtr wardrobe();
/// The flags of the two sides, beside each other.
engine::TexturePtr flags();

}  // namespace crowd_art
