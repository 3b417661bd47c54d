#include <benchmark/benchmark.h>

#include "engine/physics/physics.hpp"
#include "engine/scene.hpp"

using namespace engine;

/// A ball among 40 walls, two sets of stumps and a batsman: at rest, led along its path, and flying by itself.
static void StepPhysics(benchmark::State& state) {
  Object& root = openEmptyScene("bench").root();
  const auto box = [&](vec3 at, vec3 size, bool trigger) {
    auto& made = *new Object("box", &root);
    made.setPosition(at);
    made.add<BoxCollider>(size).setTrigger(trigger);
  };
  for (int i = 0; i < 40; ++i) box(euler({0, static_cast<float>(i) * 9, 0}) * vec3(0, 1, 70), {11, 2, 0.5f}, true);
  for (const float end : {-8.7f, 11.4f}) box({0, 0.35f, end}, {0.23f, 0.71f, 0.05f}, true);
  for (int i = 0; i < 12; ++i) box({0.1f, 0.15f * static_cast<float>(i), 10}, {0.2f, 0.15f, 0.2f}, false);
  (new Object("ground", &root))->add<PlaneCollider>();

  auto& ball = *new Object("ball", &root);
  auto& body = ball.add<RigidBody>();
  ball.add<SphereCollider>(0.036f).bounce = 0.6f;
  const auto kind = state.range(0);
  body.setKinematic(kind < 2);
  float way = 0;
  for (auto _ : state) {
    if (kind == 1) ball.setPosition({0.6f, 1, -8 + (way = way < 18 ? way + 0.5f : 0)});
    if (kind == 2 && glm::length(body.velocity()) < 1) body.setVelocity({5, 8, 20}), ball.setPosition({1, 1, -8});
    stepPhysics(1.0f / 60);
  }
}
BENCHMARK(StepPhysics)->ArgName("rests, led, flies")->Arg(0)->Arg(1)->Arg(2);
