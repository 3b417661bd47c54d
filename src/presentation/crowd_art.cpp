// People in their seats as they are painted for slow machines: how much of a spot is cloth, skin and hair.
#include <array>

#include "engine/graphics/texture.hpp"

using engine::Texture;
using engine::vec2;
using engine::vec3;

namespace {

constexpr int kPeople = 8, kWide = 64, kHigh = 128;

/// A round shape, in shares of a seat's width and height.
struct Spot {
  vec2 middle, radius;
  vec3 what;     // cloth, skin, hair
  float turned;  // degrees
};
constexpr vec3 kCloth{1, 0, 0}, kSkin{0, 1, 0}, kHair{0, 0, 1}, kDark{0.1f, 0, 0.5f};

std::vector<Spot> person(int number, bool cheers) {
  const auto vary = [number](int what) { return static_cast<float>((number * 37 + what * 53) % 17) / 8 - 1; };
  const float lean = 0.03f * vary(1), wide = 1 + 0.12f * vary(2), tall = 0.02f * vary(3);
  std::vector<Spot> all{
      {{0.35f, 0.14f}, {0.12f, 0.2f}, kDark, 0},
      {{0.65f, 0.14f}, {0.12f, 0.2f}, kDark, 0},
      {{0.5f + lean, 0.5f}, {0.27f * wide, 0.24f}, kCloth, 0},
      {{0.5f + lean, 0.62f}, {0.3f * wide, 0.11f}, kCloth, 0},
  };
  const vec2 head{0.5f + lean * 2, 0.85f + tall};
  for (const float side : {-1.0f, 1.0f}) {
    const vec2 shoulder{0.5f + lean + side * 0.3f * wide, 0.6f};
    if (cheers) {
      all.push_back({shoulder + vec2(side * 0.06f, 0.14f), {0.075f, 0.15f}, kCloth, -side * 12});
      all.push_back({shoulder + vec2(side * 0.03f, 0.31f), {0.065f, 0.075f}, kSkin, 0});
    } else {
      all.push_back({shoulder + vec2(side * 0.02f, -0.13f), {0.08f, 0.15f}, kCloth, side * 6});
      all.push_back({{0.5f + side * (0.12f + 0.05f * vary(4)), 0.36f}, {0.1f, 0.045f}, kSkin, 0});
    }
  }
  all.push_back({head - vec2(0, 0.02f), {0.14f, 0.095f}, kSkin, 0});
  all.push_back({head + vec2(0, 0.045f), {0.155f, 0.06f}, kHair, 0});
  return all;
}

/// The last spot that covers a point, darker towards its lower edge.
engine::Pixel seen(const std::vector<Spot>& spots, vec2 at) {
  for (auto spot = spots.rbegin(); spot != spots.rend(); ++spot) {
    const float turn = glm::radians(spot->turned);
    const vec2 off = (at - spot->middle) * vec2(0.5f, 1);  // a seat is twice as high as it is wide
    const vec2 turned{off.x * std::cos(turn) + off.y * std::sin(turn), off.y * std::cos(turn) - off.x * std::sin(turn)};
    const vec2 share = turned / (spot->radius * vec2(0.5f, 1));
    if (glm::dot(share, share) > 1) continue;
    const vec3 part = spot->what * (0.8f + 0.2f * share.y) * 255.0f;
    const auto byte = [](float value) { return static_cast<std::uint8_t>(value); };
    return {byte(part.r), byte(part.g), byte(part.b), 255};
  }
  return {};
}

engine::TexturePtr people() {
  auto texture = std::make_shared<Texture>("Textures/HalfAnimated_v3", kPeople * kWide, 2 * kHigh);
  texture->isColor = false;
  texture->repeats = false;
  auto& pixels = texture->edit();
  for (int pose = 0; pose < 2; ++pose)
    for (int number = 0; number < kPeople; ++number) {
      const std::vector<Spot> spots = person(number, pose == 1);
      for (int y = 0; y < kHigh; ++y)
        for (int x = 0; x < kWide; ++x)
          pixels[static_cast<std::size_t>((pose * kHigh + y) * kPeople * kWide + number * kWide + x)] =
              seen(spots, (vec2(x, y) + 0.5f) / vec2(kWide, kHigh));
    }
  return texture;
}

[[maybe_unused]] const bool kRegistered = [] {
  engine::registerTexture("Textures/HalfAnimated_v3", people);
  return true;
}();

}  // namespace
