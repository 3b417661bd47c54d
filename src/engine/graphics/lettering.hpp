#pragma once

#include <string_view>

#include "engine/graphics/texture.hpp"
#include "engine/ui/text_layout.hpp"

namespace engine {

/// The size of a text in pixels.
vec2 letterSize(std::string_view text, const ui::Letters& letters);
/// Writes on a texture, from a point at the text's upper left; y goes up, as in all textures.
void write(Texture& on, std::string_view text, const ui::Letters& letters, vec2 upperLeft, Pixel color);
/// The text alone, in white on nothing, with room for its edges.
TexturePtr lettered(std::string_view text, const ui::Letters& letters);

}  // namespace engine
