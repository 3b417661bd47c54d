// The ball and its marks on the pitch, drawn by code.
#include <cmath>

#include "ballplay/ball/ball_information_holder.hpp"
#include "engine/graphics/mesh.hpp"
#include "engine/graphics/texture.hpp"
#include "engine/maths.hpp"

namespace {

using engine::Mesh;
using engine::Pixel;
using engine::Texture;
using engine::vec3;

Pixel mixed(Pixel a, Pixel b, float share) {
  const auto mix = [share](std::uint8_t x, std::uint8_t y) {
    return static_cast<std::uint8_t>(engine::lerp<float>(x, y, share));
  };
  return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), 255};
}

/// Leather in two halves, with three rows of stitches on each side of the joint round the middle.
engine::TexturePtr leather(std::string_view name, Pixel colour, Pixel thread) {
  constexpr int kWidth = 512, kHeight = 256;
  return std::make_shared<Texture>(std::string(name), kWidth, kHeight, [=](Texture& on) {
    for (int y = 0; y < kHeight; ++y)
      for (int x = 0; x < kWidth; ++x) {
        const int fromJoint = std::abs(2 * y + 1 - kHeight) / 2;
        const float shade = 0.03f * std::sin(static_cast<float>(x) * 0.049f) * std::sin(static_cast<float>(y) * 0.08f);
        Pixel pixel = mixed(colour, {40, 20, 15, 255}, 0.06f + shade);
        const bool isStitch = fromJoint < 16 && fromJoint % 5 > 1 && (x + fromJoint) % 8 < 5;
        if (isStitch) pixel = thread;
        if (fromJoint == 0) pixel = mixed(colour, {0, 0, 0, 255}, 0.5f);
        on.setPixel(x, y, pixel);
      }
  });
}

/// A target: a red disc with a white rim, spot and cross. Seen flat from the far end it still is a red spot.
engine::TexturePtr marker() {
  constexpr int kSize = 256;
  constexpr Pixel kRed{235, 24, 18, 255}, kWhite{255, 255, 255, 255};
  auto texture = std::make_shared<Texture>("bounce_marker", kSize, kSize);
  texture->repeats = false;
  for (int y = 0; y < kSize; ++y)
    for (int x = 0; x < kSize; ++x) {
      const engine::vec2 p = (engine::vec2(x, y) + 0.5f) / (kSize / 2.0f) - 1.0f;
      const float r = glm::length(p);
      const auto within = [](float value, float limit) { return engine::clamp01((limit - value) * 40); };
      const float across = std::min(std::abs(p.x), std::abs(p.y));
      const float cross = within(across, 0.05f) * within(0.42f, r);
      Pixel pixel = mixed(kRed, kWhite, std::max({within(0.8f, r), within(r, 0.14f), cross}));
      pixel.a = static_cast<std::uint8_t>(255 * within(r, 0.95f));
      texture->setPixel(x, y, pixel);
    }
  return texture;
}

/// A square that lies flat on the ground, a metre wide.
engine::MeshPtr groundQuad() {
  auto mesh = std::make_shared<Mesh>("ground_quad");
  mesh->addQuad({-0.5f, 0, -0.5f}, {-0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}, {0.5f, 0, -0.5f});
  return mesh;
}

[[maybe_unused]] const bool registered = [] {
  engine::registerMesh("ball", [] {
    auto mesh = std::make_shared<Mesh>("ball");
    mesh->addSphere(vec3(0), vec3(BallInformationHolder::kRadius), 14, 20);
    return mesh;
  });
  engine::registerMesh("ground_quad", groundQuad);
  engine::registerTexture("ball_white", [] { return leather("ball_white", {238, 236, 228, 255}, {60, 90, 70, 255}); });
  engine::registerTexture("ball_red", [] { return leather("ball_red", {128, 22, 24, 255}, {236, 226, 208, 255}); });
  engine::registerTexture("ball_pink", [] { return leather("ball_pink", {235, 70, 120, 255}, {30, 30, 34, 255}); });
  engine::registerTexture("bounce_marker", marker);
  return true;
}();

}  // namespace
