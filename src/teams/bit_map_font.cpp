#include "teams/bit_map_font.hpp"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>

#include "engine/log.hpp"
#include "engine/ui/theme.hpp"

namespace {

constexpr int kLetterSize = 50, kHeight = 38, kBase = 1, kSpace = 13, kLongest = 37 * kLetterSize;
constexpr std::string_view kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789 ";

}  // namespace

BitMapFont::BitMapFont() : atlas("BitMapFont", kLongest, kHeight, {255, 255, 255, 0}), height(kHeight) {
  FT_Library library = nullptr;
  FT_Face face = nullptr;
  const std::string& file = engine::ui::fontFiles("body").bold;
  if (FT_Init_FreeType(&library) || FT_New_Face(library, file.c_str(), 0, &face)) {
    engine::logError("The letters of the shirts cannot be read from '" + file + "'");
    FT_Done_FreeType(library);
    return;
  }
  FT_Set_Pixel_Sizes(face, 0, kLetterSize);
  auto& pixels = atlas.edit();
  int pen = 0;
  for (std::size_t i = 0; i < kLetters.size(); ++i) {
    letters_[i] = {pen, kSpace};
    if (kLetters[i] == ' ' || FT_Load_Char(face, static_cast<FT_ULong>(kLetters[i]), FT_LOAD_RENDER)) continue;
    const FT_GlyphSlot glyph = face->glyph;
    letters_[i].width = static_cast<int>((glyph->advance.x + 32) >> 6);
    const auto& picture = glyph->bitmap;
    for (int row = 0; row < static_cast<int>(picture.rows); ++row)
      for (int column = 0; column < static_cast<int>(picture.width); ++column) {
        const int x = pen + glyph->bitmap_left + column, y = kBase + glyph->bitmap_top - 1 - row;
        if (x < pen || x >= pen + letters_[i].width || y < 0 || y >= kHeight) continue;
        pixels[static_cast<std::size_t>(y * kLongest + x)].a = picture.buffer[row * picture.pitch + column];
      }
    pen += letters_[i].width;
  }
  FT_Done_Face(face);
  FT_Done_FreeType(library);
}

const BitMapFont::Letter* BitMapFont::find(char c) const {
  const std::size_t at = kLetters.find(c);
  return at == std::string_view::npos ? nullptr : &letters_[at];
}
