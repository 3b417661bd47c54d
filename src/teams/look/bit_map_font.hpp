#pragma once

#include <map>
#include <string_view>

#include "engine/graphics/texture.hpp"

/// A font as a picture: white capitals, digits and the space, side by side in one texture and all of the same height.
struct BitMapFont {
  struct Letter {
    int x = 0;
    int width = 0;
  };

  BitMapFont();

  /// The place of a character in the texture, or null where the font lacks it.
  const Letter* find(char32_t letter) const;

  /// Paints a word in capitals. Its middle is at (x, y), and it is at most `mostWidth` wide. Characters that the font
  /// lacks are left out.
  void paint(engine::Texture& on, std::string_view word, float x, float y, float letterHeight, float mostWidth,
             engine::Pixel colour) const;

  engine::Texture atlas;
  int height = 0;

 private:
  std::map<char32_t, Letter> letters_;
};
