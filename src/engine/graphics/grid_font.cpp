#include "engine/graphics/grid_font.hpp"

#include <algorithm>

#include "engine/graphics/lettering.hpp"

namespace engine {
namespace {

/// Draws one cell of the font onto the decal, enlarged `scale` times.
void stamp(Texture& decal, vec2 pen, const Texture& font, glm::ivec2 corner, glm::ivec2 cell, float scale) {
  const vec2 room(decal.width(), decal.height());
  const glm::ivec2 low(glm::clamp(pen, vec2(0), room)), high(glm::clamp(pen + vec2(cell) * scale, vec2(0), room));
  for (int y = low.y; y < high.y; ++y)
    for (int x = low.x; x < high.x; ++x) {
      const glm::ivec2 from = corner + glm::clamp(glm::ivec2((vec2(x, y) + 0.5f - pen) / scale), {0, 0}, cell - 1);
      const Pixel ink = font.pixel(from.x, from.y);
      if (ink.a > decal.pixel(x, y).a) decal.setPixel(x, y, ink);
    }
}

}  // namespace

GridFont GridFont::ofTheme() {
  constexpr int kCell = 64, kCells = 10;
  const ui::Letters letters{.size = 48, .bold = true};
  GridFont font{std::make_shared<Texture>("GridFont", kCell * kCells, kCell * kCells, Pixel{255, 255, 255, 0})};
  for (char c = ' '; c <= '~'; ++c) {
    const int index = c - ' ';
    const vec2 upperLeft(index % kCells * kCell, (kCells - index / kCells) * kCell);
    write(*font.texture, {&c, 1}, letters, upperLeft, {255, 255, 255, 255});
    font.kerning.push_back({c, letterSize({c == ' ' ? "i" : &c, 1}, letters).x / kCell});
  }
  return font;
}

TexturePtr GridFont::draw(std::string_view text, int size, vec2 at, float characterSize, float lineSpacing) const {
  auto decal = std::make_shared<Texture>(std::string(text), size, size, Pixel{255, 255, 255, 0});
  decal->repeats = false;
  if (!texture || columns <= 0 || rows <= 0 || characterSize <= 0) return decal;
  const glm::ivec2 cell(texture->width() / columns, texture->height() / rows);
  const vec2 step = vec2(cell) * characterSize;
  vec2 pen = at;
  for (const char c : text) {
    if (c == '\n') pen = {at.x, pen.y - step.y * lineSpacing};
    const int index = c - ' ';
    if (index < 0 || index >= columns * rows) continue;
    stamp(*decal, pen, *texture, cell * glm::ivec2(index % columns, rows - 1 - index / columns), cell, characterSize);
    const auto listed = std::ranges::find(kerning, c, &Kerning::character);
    pen.x += step.x * (listed == kerning.end() ? 1 : listed->kerningValue);
  }
  return decal;
}

}  // namespace engine
