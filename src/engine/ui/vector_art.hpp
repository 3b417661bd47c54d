#pragma once

#include <string_view>

#include "engine/ui/sprite.hpp"

namespace engine::ui {

/// Draws a sprite of `resources/sprites.xml` at any size; a plain grey one if there is none of this name. Colours are
/// not premultiplied by their opacity.
Pixels drawArt(std::string_view name, int width, int height);
bool hasArt(std::string_view name);
/// Width over height; 1 for one that is not known.
float artShape(std::string_view name);

/// A smaller or larger copy.
Pixels resized(const Pixels& from, int width, int height);

}  // namespace engine::ui
