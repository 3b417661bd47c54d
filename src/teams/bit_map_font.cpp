#include "teams/bit_map_font.hpp"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>

#include "engine/log.hpp"
#include "engine/ui/theme.hpp"
#include "teams/texture_from_text.hpp"

namespace {

constexpr int kLetterSize = 50, kHeight = 42, kBase = 3, kSpace = 13, kLongest = 37 * kLetterSize;
constexpr std::string_view kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789 ";

/// Between the middles of the pixels.
float softInk(const engine::Texture& atlas, float x, float y) {
  x = std::max(0.0f, x - 0.5f), y = std::max(0.0f, y - 0.5f);
  const int left = static_cast<int>(x), low = static_cast<int>(y);
  const auto ink = [&](int right, int up) {
    return static_cast<float>(
        atlas.pixel(std::min(left + right, atlas.width() - 1), std::min(low + up, kHeight - 1)).a);
  };
  const float across = x - static_cast<float>(left), up = y - static_cast<float>(low);
  return glm::mix(glm::mix(ink(0, 0), ink(1, 0), across), glm::mix(ink(0, 1), ink(1, 1), across), up) / 255;
}

/// Soft edges can be drawn sharp at any size: the outline is where they are half as strong.
void soften(std::vector<engine::Pixel>& pixels) {
  for (const std::size_t step : {std::size_t{1}, static_cast<std::size_t>(kLongest)}) {
    const auto sharp = pixels;
    const auto ink = [&](std::size_t at) { return static_cast<int>(sharp[at].a); };
    for (std::size_t i = 2 * step; i + 2 * step < pixels.size(); ++i)
      pixels[i].a = static_cast<std::uint8_t>(
          (ink(i - 2 * step) + 4 * ink(i - step) + 6 * ink(i) + 4 * ink(i + step) + ink(i + 2 * step)) / 16);
  }
}

}  // namespace

BitMapFont::BitMapFont()
    : atlas(std::string(TextureFromText::FontAddress), kLongest, kHeight, {255, 255, 255, 0}), height(kHeight) {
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
  soften(pixels);
}

const BitMapFont::Letter* BitMapFont::find(char c) const {
  const std::size_t at = kLetters.find(c);
  return at == std::string_view::npos ? nullptr : &letters_[at];
}

void BitMapFont::paint(engine::Texture& on, std::string_view word, float x, float y, float letterHeight,
                       float mostWidth, engine::Pixel colour) const {
  float width = 0;
  for (const char c : word)
    if (const Letter* letter = find(c)) width += static_cast<float>(letter->width);
  if (width <= 0) return;
  const float size = std::min(letterHeight / static_cast<float>(height), mostWidth / width);
  float pen = x - width * size / 2;
  const float low = y - static_cast<float>(height) * size / 2;
  auto& pixels = on.edit();
  for (const char c : word) {
    const Letter* letter = find(c);
    if (!letter) continue;
    const float end = pen + static_cast<float>(letter->width) * size;
    // Each pixel of the picture takes the ink at its middle.
    for (int py = std::max(0, static_cast<int>(low)); py < on.height(); ++py) {
      const float v = (static_cast<float>(py) + 0.5f - low) / size;
      if (v >= static_cast<float>(height)) break;
      for (int px = std::max(0, static_cast<int>(pen)); px < std::min(on.width(), static_cast<int>(end) + 1); ++px) {
        const float u = (static_cast<float>(px) + 0.5f - pen) / size;
        if (u < 0 || v < 0 || u >= static_cast<float>(letter->width)) continue;
        const float ink =
            engine::clamp01(0.5f + (softInk(atlas, static_cast<float>(letter->x) + u, v) - 0.5f) * 3 * size);
        engine::Pixel& pixel = pixels[static_cast<std::size_t>(py * on.width() + px)];
        const auto mix = [ink](float a, float b) { return static_cast<std::uint8_t>(glm::mix(a, b, ink)); };
        pixel = {mix(pixel.r, colour.r), mix(pixel.g, colour.g), mix(pixel.b, colour.b), pixel.a};
      }
    }
    pen = end;
  }
}
