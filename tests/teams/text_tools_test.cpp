#include "teams/look/text_tools.hpp"

#include <gtest/gtest.h>

#include "engine/input.hpp"
#include "engine/scene.hpp"

namespace {

/// The smallest box around everything that is drawn.
engine::Bounds inkOf(const engine::Texture& decal) {
  engine::Bounds box;
  for (int y = 0; y < decal.height(); ++y)
    for (int x = 0; x < decal.width(); ++x)
      if (decal.pixel(x, y).a > 0) box.add(engine::vec3(x, y, 0));
  return box;
}

void press(const char* key) {
  engine::input::pressKey(key);
  engine::runFrame();
  engine::input::releaseKey(key);
  engine::runFrame();
}

TEST(GridFont, SetsItsCellsByKerningAndLinesAndCutsThemAtTheEdge) {
  // The cells are 10 by 10 pixels. Only "!", the second cell of the upper row, contains something.
  engine::GridFont font{std::make_shared<engine::Texture>("font", 20, 20), 2, 2, {{'!', 0.5f}}};
  font.texture->copyPixels(engine::Texture("ink", 10, 10, {255, 255, 255, 255}), 0, 0, 10, 10, 10, 10);
  const auto box = inkOf(*font.draw("!!\n !", 100, {10, 50}, 2, 1.5f));
  EXPECT_EQ(box.min, engine::vec3(10, 20, 0));
  EXPECT_EQ(box.max, engine::vec3(49, 69, 0));
  EXPECT_EQ(inkOf(*font.draw("!!!!", 16, {-4, 12})).max, engine::vec3(15, 15, 0));
}

TEST(TextTools, WriteAtTheirKeysAndCleanUpAfterThemselves) {
  auto& model = *new engine::Object("model", &engine::currentScene().root());
  auto& body = model.add<engine::MeshRenderer>();
  const auto shirt = std::make_shared<engine::Material>("shirt"), back = std::make_shared<engine::Material>("back");
  body.materials = {shirt, back};
  model.add<PlayerNameTextToTextrue>().name.text = "HANDA";
  model.add<PlayerCountryNameTextToTexture>().useSharedMaterial = false;

  press("space");
  ASSERT_TRUE(shirt->texture("_MainTex") && back->texture("_MainTex"));
  const auto name = inkOf(*shirt->texture("_MainTex")).size();
  EXPECT_GT(name.x, 3 * name.y);
  EXPECT_FALSE(body.materials[1]->texture("_CFontTex"));

  press("j");
  EXPECT_TRUE(body.materials[1]->texture("_CFontTex"));
  EXPECT_FALSE(back->texture("_CFontTex")) << "others wear the shared material too";

  model.destroy();
  engine::runFrame();
  EXPECT_FALSE(shirt->texture("_MainTex") || back->texture("_MainTex"));
}

}  // namespace
