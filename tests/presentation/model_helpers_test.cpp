#include "presentation/ground/model_helpers.hpp"

#include <gtest/gtest.h>

#include "engine/graphics/particles.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "presentation/ground/light_probe_runtime.hpp"
#include "presentation/ground/scene_holders.hpp"

using namespace engine;

TEST(ModelHelpers, CombinedPartsKeepTheirColours) {
  Object& model = *new Object("model", &currentScene().root());
  const Pixel colours[] = {{255, 0, 0, 255}, {0, 255, 0, 255}, {0, 0, 255, 255}};
  int size = 64;
  for (const Pixel colour : colours) {
    const auto mesh = std::make_shared<Mesh>();
    mesh->addQuad({0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {1, 0, 0}, {-3, 0.1f}, {0.9f, 0.9f});
    const auto material = std::make_shared<Material>("part");
    material->set("_BaseMap", std::make_shared<Texture>("part", size, size, colour));
    (new Object("part", &model))->add<SkinnedRenderer>(mesh, material);
    size += 40;
  }
  model.add<SkinnedMeshCombiner>().doCombine = true;
  runFrames(2);

  const auto left = model.allBelow<SkinnedRenderer>();
  ASSERT_EQ(left.size(), 1u);
  const Texture& atlas = *left.front()->material()->texture("_BaseMap");
  const std::vector<vec2>& uvs = left.front()->mesh->uvs;
  ASSERT_EQ(uvs.size(), 12u);
  for (std::size_t i = 0; i < uvs.size(); ++i) {
    const glm::ivec2 at = uvs[i] * vec2(atlas.width(), atlas.height());
    EXPECT_EQ(atlas.pixel(at.x, at.y), colours[i / 4]) << "corner " << i;
  }
}

TEST(ModelHelpers, UnscaledParticlesFlyOnInAPause) {
  const auto fountain = [] { return new Object("fountain", &currentScene().root()); };
  Particles &usual = fountain()->add<Particles>(), &unscaled = fountain()->add<Particles>();
  unscaled.object.add<UnscaledTimeParticle>();
  const time::Hold pause("test");
  runFrames(30);
  EXPECT_EQ(usual.count(), 0);
  EXPECT_NEAR(unscaled.count(), 10, 1);
}

TEST(ModelHelpers, BoundsFollowMovedCorners) {
  const auto mesh = std::make_shared<Mesh>();
  mesh->addQuad({0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {1, 0, 0});
  Object& model = *new Object("model", &currentScene().root());
  model.add<SkinnedRenderer>(mesh, nullptr);
  model.add<NormalReCalculator>();
  runFrame();
  ASSERT_EQ(mesh->bounds().max.y, 1);
  mesh->positions[1].y = 3;
  runFrame();
  EXPECT_EQ(mesh->bounds().max.y, 3);
}

TEST(ModelHelpers, TheFirstLightsDirectionOutlivesItsScene) {
  const auto light = [](vec3 way) {
    Object& made = *new Object("light", &currentScene().root());
    made.setRotation(lookRotation(way));
    made.add<LightDirectionForShadow>();
    runFrames(2);
  };
  light({1, 0, 0});
  openScene("gallery");
  light({0, 0, 1});
  EXPECT_FALSE(currentScene().root().find("light"));
  ASSERT_TRUE(LightDirectionForShadow::myTransform);
  EXPECT_NEAR(LightDirectionForShadow::forward.x, 1, 1e-4f);
}

TEST(ModelHelpers, BakedLightIsRead) {
  const auto baked =
      json::read<Lightmapscriptableobject>(R"({"m_RendererInfo": [{"lightmapOffsetScale": [0.5, 0.5, 0, 0.25]}]})");
  ASSERT_TRUE(baked);
  EXPECT_EQ(baked->m_RendererInfo.at(0).lightmapOffsetScale, (std::vector{0.5f, 0.5f, 0.0f, 0.25f}));
}
