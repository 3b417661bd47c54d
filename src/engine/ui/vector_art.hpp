#pragma once

#include <string_view>

#include "engine/ui/sprite.hpp"

namespace engine::ui {

/// Draws a sprite of `resources/sprites.xml` at any size. Colours are not multiplied with their opacity yet.
/// Of none by that name, a plain grey one.
Pixels drawArt(std::string_view name, int width, int height);
bool hasArt(std::string_view name);
/// Width over height; 1 for one that is not known.
float artShape(std::string_view name);

/// A smaller or larger copy.
Pixels resized(const Pixels& from, int width, int height);

}  // namespace engine::ui
