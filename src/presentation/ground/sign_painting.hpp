#pragma once

#include <string>
#include <string_view>

#include "engine/graphics/lettering.hpp"

// What boards, big screens and flags are painted with. Places are pixels from the lower left corner.

void fill(engine::Texture& on, engine::vec2 low, engine::vec2 size, engine::Pixel color);
/// `name` is that of a sprite; none leaves the place as it is.
void drawFlag(engine::Texture& on, const std::string& name, engine::vec2 low, glm::ivec2 size);
/// Letters that are made smaller where the text would be too long.
engine::ui::Letters fitted(std::string_view text, engine::ui::Letters letters, float width);
/// In the middle of a rectangle, as large as its height and no wider than it.
void writeIn(engine::Texture& on, std::string_view text, engine::vec2 low, engine::vec2 size, engine::Pixel ink);
