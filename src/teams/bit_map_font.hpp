#pragma once

#include <map>
#include <string_view>

#include "engine/graphics/texture.hpp"

/// White capitals, digits and the space side by side in one texture, all of one height.
struct BitMapFont {
  struct Letter {
    int x = 0;
    int width = 0;
  };

  BitMapFont();

  /// Null for a character that the font lacks.
  const Letter* find(char32_t letter) const;

  /// Paints a word of plain capitals at any size, its middle at a point. Nothing for letters that the font lacks.
  void paint(engine::Texture& on, std::string_view word, float x, float y, float letterHeight, float mostWidth,
             engine::Pixel colour) const;

  engine::Texture atlas;
  int height = 0;

 private:
  std::map<char32_t, Letter> letters_;
};
