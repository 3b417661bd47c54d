#include <gtest/gtest.h>
#include <chrono>
#include "engine/graphics/texture.hpp"
#include "teams/team_services.hpp"
#include "teams/texture_from_text.hpp"
TEST(Tmp, Kits) {
  TeamServices::ensure();
  const char* names[] = {"IND", "AUS", "ENG", "PAK", "NZL", "SAF", "WIN", "SLK", "MI", "CSK", "RCB", "AUS_T"};
  engine::Texture all("all", 4 * 384, 3 * 384);
  int i = 0;
  for (const char* n : names) {
    const auto t0 = std::chrono::steady_clock::now();
    const auto t = engine::findTexture(std::string("PlayerCustomization/Dress/jersey/") + n + "/hs");
    printf("%s %.1f ms\n", n, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - t0).count());
    for (int y = 0; y < 384; ++y) for (int x = 0; x < 384; ++x) all.setPixel(i % 4 * 384 + x, i / 4 * 384 + y, t->pixel(x * 2, y * 2));
    ++i;
  }
  engine::writePng("/tmp/t/kits.png", all);
  auto& w = *TextureFromText::instance;
  w.StartWriting();
  for (auto* n : {"Wolstenholme", "Handa", "07"}) {
    const auto t = w.TextToTexture(n, n[0] != '0');
    engine::Texture b(n, t->width(), t->height(), {0, 60, 160, 255});
    for (int y = 0; y < t->height(); ++y) for (int x = 0; x < t->width(); ++x) if (t->pixel(x, y).a > 127) b.setPixel(x, y, {255, 255, 255, 255});
    engine::writePng(std::string("/tmp/t/name_") + n + ".png", b);
    printf("%s %d\n", n, t->width());
  }
}
