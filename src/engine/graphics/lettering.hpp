#pragma once

#include <string_view>

#include "engine/graphics/texture.hpp"
#include "engine/ui/text_layout.hpp"

namespace engine {

/// The size of a text in pixels.
vec2 letterSize(std::string_view text, const ui::Letters& letters);
/// Writes a text on a texture, starting at its upper left corner. As in all textures, y goes up.
void write(Texture& on, std::string_view text, const ui::Letters& letters, vec2 upperLeft, Pixel color);
/// A new texture with only the text, white on a see-through ground.
TexturePtr lettered(std::string_view text, const ui::Letters& letters);

}  // namespace engine
