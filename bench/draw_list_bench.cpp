#include <benchmark/benchmark.h>

#include "engine/animation/animator.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/graphics/crowd.hpp"
#include "engine/graphics/draw_list.hpp"
#include "engine/scene.hpp"

namespace {

using namespace engine;

/// Both sides and the umpires in ten parts each, a stadium of 300 pieces and 30,000 people, all in the picture.
void drawListOfAMatch(benchmark::State& state) {
  Object& root = openEmptyScene("bench").root();
  const auto place = [&](vec3 position) -> Object& {
    Object& made = *new Object("thing", &root);
    made.setPosition(position);
    return made;
  };
  const auto piece = [] {
    auto mesh = std::make_shared<Mesh>();
    mesh->addBox({0, 1, 0}, {1, 2, 1});
    return mesh;
  };
  std::vector<MeshPtr> parts(10);
  for (MeshPtr& part : parts) part = piece();
  for (int i = 0; i < 24; ++i) {
    Object& man = place({static_cast<float>(i % 6) * 8 - 20, 0, static_cast<float>(i / 6) * 10});
    man.add<Animator>();
    for (const MeshPtr& part : parts)
      (new Object("part", &man))->add<SkinnedRenderer>(part, std::make_shared<Material>("kit", "figure"));
  }
  std::vector<MaterialPtr> paints(12);
  for (MaterialPtr& paint : paints) paint = std::make_shared<Material>("paint");
  for (int i = 0; i < 300; ++i)
    place({static_cast<float>(i % 30) * 4 - 60, 0, 60 + static_cast<float>(i / 30) * 2})
        .add<MeshRenderer>(piece(), paints[static_cast<std::size_t>(i) % paints.size()]);
  for (int i = 0; i < 80; ++i) {
    auto& stand = place({static_cast<float>(i) * 2 - 80, 10, 100}).add<CrowdRenderer>();
    stand.setMaterial(paints.front());
    stand.setPeople(std::vector<CrowdRenderer::Person>(400));
  }

  Object& eye = place({0, 30, -100});
  eye.lookAt({0, 0, 40});
  const auto& camera = eye.add<Camera>();
  const Frustum seen(camera.projection() * camera.view());
  DrawList list;
  for (auto _ : state) {
    list.build(seen, ~0u, eye.worldPose(), DrawList::Purpose::picture);
    benchmark::DoNotOptimize(list.batches.data());
  }
  state.counters["draw calls"] = static_cast<double>(list.batches.size());
  openEmptyScene("empty");
}
BENCHMARK(drawListOfAMatch)->Unit(benchmark::kMillisecond);

}  // namespace
