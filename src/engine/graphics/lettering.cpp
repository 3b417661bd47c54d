#include "engine/graphics/lettering.hpp"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <cmath>

namespace engine {

vec2 letterSize(std::string_view text, const ui::Letters& letters) { return ui::layoutText(text, letters).size; }

void write(Texture& on, std::string_view text, const ui::Letters& letters, vec2 upperLeft, Pixel color) {
  auto& pixels = on.edit();
  const auto layout = ui::layoutText(text, letters);
  for (const auto& glyph : layout.glyphs) {
    FT_Face face = ui::face(glyph.face);
    FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(std::lround(glyph.size)));
    if (FT_Load_Glyph(face, glyph.index, FT_LOAD_RENDER)) continue;
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    const int left = static_cast<int>(upperLeft.x + glyph.at.x) + face->glyph->bitmap_left;
    const int top = static_cast<int>(upperLeft.y - glyph.at.y) + face->glyph->bitmap_top - 1;
    for (int y = 0; y < static_cast<int>(bitmap.rows); ++y)
      for (int x = 0; x < static_cast<int>(bitmap.width); ++x) {
        const int ink = bitmap.buffer[y * bitmap.pitch + x] * color.a / 255, at = left + x, row = top - y;
        if (ink == 0 || at < 0 || row < 0 || at >= on.width() || row >= on.height()) continue;
        Pixel& under = pixels[static_cast<std::size_t>(row * on.width() + at)];
        const auto over = [ink](std::uint8_t old, std::uint8_t ours) {
          return static_cast<std::uint8_t>((old * (255 - ink) + ours * ink) / 255);
        };
        under = {over(under.r, color.r), over(under.g, color.g), over(under.b, color.b),
                 static_cast<std::uint8_t>(std::max<int>(under.a, ink))};
      }
  }
}

TexturePtr lettered(std::string_view text, const ui::Letters& letters) {
  constexpr int kEdge = 4;
  const vec2 size = letterSize(text, letters);
  auto texture = std::make_shared<Texture>(std::string(text), static_cast<int>(size.x) + 2 * kEdge,
                                           static_cast<int>(size.y) + 2 * kEdge, Pixel{255, 255, 255, 0});
  texture->repeats = false;
  write(*texture, text, letters, vec2(kEdge, texture->height() - kEdge), {255, 255, 255, 255});
  return texture;
}

}  // namespace engine
