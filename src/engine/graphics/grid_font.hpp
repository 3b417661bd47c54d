#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/texture.hpp"

namespace engine {

/// The width of one character, as a share of a cell.
struct Kerning {
  char character;
  float kerningValue;
};

/// A font whose characters stand in equal cells of one texture, row by row from the top, in the order of ASCII from the
/// space on.
struct GridFont {
  TexturePtr texture;
  int columns = 10, rows = 10;
  /// A character that is not listed takes its whole cell.
  std::vector<Kerning> kerning;

  /// The bold letters of the game's theme, in ten rows of ten.
  static GridFont ofTheme();

  /// Draws a text on a see-through square of `size` pixels. `at` is the lower left corner of the first character, in
  /// pixels. A line ends at "\n"; `lineSpacing` counts in heights of a cell. Text outside the square is cut off.
  TexturePtr draw(std::string_view text, int size, vec2 at, float characterSize = 1, float lineSpacing = 1) const;
};

}  // namespace engine
