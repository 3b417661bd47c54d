#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/texture.hpp"

namespace engine {

/// How far the pen moves on after a character, in widths of a cell.
struct Kerning {
  char character;
  float kerningValue;
};

/// A font whose characters stand in equal cells of one texture: from the space on in the order of ASCII, row by row
/// from the top.
struct GridFont {
  TexturePtr texture;
  int columns = 10, rows = 10;
  /// A character that is not listed takes its whole cell.
  std::vector<Kerning> kerning;

  /// The theme's bold letters in ten rows of ten.
  static GridFont ofTheme();

  /// A see-through square with the text on it. `at` is the lower left corner of the first character, in pixels; a line
  /// ends at "\n", and `lineSpacing` counts in heights of a cell. What lies outside of the square is cut off.
  TexturePtr draw(std::string_view text, int size, vec2 at, float characterSize = 1, float lineSpacing = 1) const;
};

}  // namespace engine
