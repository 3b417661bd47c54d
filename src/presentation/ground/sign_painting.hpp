#pragma once

#include <string>
#include <string_view>

#include "engine/graphics/lettering.hpp"

// Functions that paint boards, big screens and flags. Places are pixels from the lower left corner.

void fill(engine::Texture& on, engine::vec2 low, engine::vec2 size, engine::Pixel color);
/// Draws a flag. `name` is the name of its sprite; an empty one leaves the place as it is.
void drawFlag(engine::Texture& on, const std::string& name, engine::vec2 low, glm::ivec2 size);
/// Returns letters that are made smaller if the text would be wider than `width`.
engine::ui::Letters fitted(std::string_view text, engine::ui::Letters letters, float width);
/// Writes a text in the middle of a rectangle, as large as its height and no wider than it.
void writeIn(engine::Texture& on, std::string_view text, engine::vec2 low, engine::vec2 size, engine::Pixel ink);
