#include "engine/graphics/caption.hpp"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>

#include "engine/graphics/draw_list.hpp"
#include "engine/ui/text_layout.hpp"

namespace engine {

ENGINE_COMPONENT(Caption)

namespace {

constexpr float kLetterSize = 64;  // pixels of the drawn text

/// The text in white on nothing, with room for its edges.
TexturePtr drawText(std::string_view text) {
  const auto layout = ui::layoutText(text, {"body", kLetterSize, true, false});
  constexpr int kEdge = 4;
  auto texture = std::make_shared<Texture>(std::string(text), static_cast<int>(layout.size.x) + 2 * kEdge,
                                           static_cast<int>(layout.size.y) + 2 * kEdge, Pixel{255, 255, 255, 0});
  texture->repeats = false;
  for (const auto& glyph : layout.glyphs) {
    FT_Face face = ui::face(glyph.face);
    FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(std::lround(glyph.size)));
    if (FT_Load_Glyph(face, glyph.index, FT_LOAD_RENDER)) continue;
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    const int left = static_cast<int>(glyph.at.x) + face->glyph->bitmap_left + kEdge;
    const int top = static_cast<int>(glyph.at.y) - face->glyph->bitmap_top + kEdge;
    for (int y = 0; y < static_cast<int>(bitmap.rows); ++y)
      for (int x = 0; x < static_cast<int>(bitmap.width); ++x)
        if (const std::uint8_t ink = bitmap.buffer[y * bitmap.pitch + x])
          texture->setPixel(left + x, texture->height() - 1 - top - y, {255, 255, 255, ink});
  }
  return texture;
}

}  // namespace

Bounds Caption::bounds() const {
  if (text.empty()) return {};
  const vec3 centre = object.position();
  const float reach = height * object.scale().y * (1 + 0.4f * static_cast<float>(text.size()));
  return {centre - reach, centre + reach};
}

void Caption::addTo(DrawList& list) const {
  if (list.purpose != DrawList::Purpose::picture || text.empty()) return;
  if (!material_ || drawnText_ != text) {
    drawnText_ = text;
    material_ = std::make_shared<Material>(text, "flat");
    material_->order = 210;
    material_->set("_BaseMap", drawText(text));
  }
  const TexturePtr drawn = material_->texture("_BaseMap");
  const quat turn = facesCamera ? list.eye.rotation : object.rotation();
  const float half = height * object.scale().y / 2 * static_cast<float>(drawn->height()) / kLetterSize;
  const vec3 up = turn * vec3(0, half, 0);
  const vec3 right = turn * vec3(half * static_cast<float>(drawn->width()) / static_cast<float>(drawn->height()), 0, 0);
  const vec3 middle = object.position();
  list.quad(middle - right - up, middle - right + up, middle + right + up, middle + right - up, color);
  list.addFlat(material_.get(), middle, onTop);
}

}  // namespace engine
