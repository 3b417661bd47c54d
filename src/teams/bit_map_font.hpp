#pragma once

#include <array>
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
  const Letter* find(char c) const;

  /// Paints a word at any size, its middle at a point. Nothing for letters that the font lacks.
  void paint(engine::Texture& on, std::string_view word, float x, float y, float letterHeight, float mostWidth,
             engine::Pixel colour) const;

  engine::Texture atlas;
  int height = 0;

 private:
  std::array<Letter, 37> letters_{};  // A to Z, 0 to 9, the space
};
