#include "presentation/ground/sign_painting.hpp"

#include <algorithm>

#include "engine/ui/vector_art.hpp"

using engine::Pixel;
using engine::Texture;
using engine::vec2;
using engine::ui::Letters;

void fill(Texture& on, vec2 low, vec2 size, Pixel color) {
  for (int y = 0; y < static_cast<int>(size.y); ++y)
    for (int x = 0; x < static_cast<int>(size.x); ++x)
      on.setPixel(static_cast<int>(low.x) + x, static_cast<int>(low.y) + y, color);
}

void drawFlag(Texture& on, const std::string& name, vec2 low, glm::ivec2 size) {
  if (name.empty()) return;
  const engine::ui::Pixels flag = engine::ui::drawArt(name, size.x, size.y);
  for (int y = 0; y < flag.height; ++y)
    for (int x = 0; x < flag.width; ++x) {
      const std::uint32_t c = flag.rgba[static_cast<std::size_t>(y * flag.width + x)];
      if (c >> 24 < 128) continue;
      const auto part = [c](int shift) { return static_cast<std::uint8_t>(c >> shift); };
      on.setPixel(static_cast<int>(low.x) + x, static_cast<int>(low.y) + size.y - 1 - y,
                  {part(0), part(8), part(16), 255});
    }
}

Letters fitted(std::string_view text, Letters letters, float width) {
  letters.size *= std::min(1.0f, width / std::max(1.0f, engine::letterSize(text, letters).x));
  return letters;
}

void writeIn(Texture& on, std::string_view text, vec2 low, vec2 size, Pixel ink) {
  const Letters letters = fitted(text, {"display", size.y * 0.78f, true, false}, size.x);
  const vec2 taken = engine::letterSize(text, letters);
  engine::write(on, text, letters, low + vec2((size.x - taken.x) / 2, (size.y + taken.y) / 2), ink);
}
