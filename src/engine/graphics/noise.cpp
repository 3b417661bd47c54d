#include "engine/graphics/noise.hpp"

#include <algorithm>

#include "engine/random.hpp"

namespace engine {

namespace {

std::uint8_t byte(float share) { return static_cast<std::uint8_t>(clamp01(share) * 255.0f + 0.5f); }

/// Soft noise: the sum of random values on finer and finer grids, each half as strong as the one before.
std::vector<float> cloud(int size, int cells, Random& random) {
  std::vector<float> sum(static_cast<std::size_t>(size * size), 0.0f);
  float weight = 1, total = 0;
  for (; cells <= size; cells *= 2, total += weight, weight *= 0.55f) {
    std::vector<float> grid(static_cast<std::size_t>(cells * cells));
    for (float& value : grid) value = random.value();
    const auto at = [&](int x, int y) { return grid[static_cast<std::size_t>(y % cells * cells + x % cells)]; };
    for (int y = 0; y < size; ++y)
      for (int x = 0; x < size; ++x) {
        const float u = static_cast<float>(x * cells) / static_cast<float>(size);
        const float v = static_cast<float>(y * cells) / static_cast<float>(size);
        const int i = static_cast<int>(u), j = static_cast<int>(v);
        const float s = glm::smoothstep(0.0f, 1.0f, u - static_cast<float>(i));
        const float t = glm::smoothstep(0.0f, 1.0f, v - static_cast<float>(j));
        const float low = glm::mix(at(i, j), at(i + 1, j), s), high = glm::mix(at(i, j + 1), at(i + 1, j + 1), s);
        sum[static_cast<std::size_t>(y * size + x)] += weight * glm::mix(low, high, t);
      }
  }
  for (float& value : sum) value /= total;
  return sum;
}

}  // namespace

Texture softNoise(int size) {
  Texture texture("noise", size, size);
  texture.isColor = false;
  Random random(7);
  const auto red = cloud(size, 8, random), green = cloud(size, 8, random), blue = cloud(size, 8, random);
  const auto spread = [](float value) { return byte((value - 0.5f) * 1.7f + 0.5f); };
  auto& pixels = texture.edit();
  for (std::size_t i = 0; i < pixels.size(); ++i)
    pixels[i] = {spread(red[i]), spread(green[i]), spread(blue[i]), byte(random.value())};
  return texture;
}

Texture grassBlades(int size) {
  Texture texture("grass", size, size, {70, 128, 128, 0});
  texture.isColor = false;
  auto& pixels = texture.edit();
  Random random(11);
  // Draws the lowest blades first, so that the highest ones lie on top.
  const int blades = size * size / 14;
  for (int i = 0; i < blades; ++i) {
    const float height = static_cast<float>(i) / static_cast<float>(blades);
    const float turn = random.range(0.0f, 6.2831853f), length = random.range(7.0f, 20.0f);
    const vec2 way{std::cos(turn), std::sin(turn)};
    const vec2 root{random.range(0.0f, static_cast<float>(size)), random.range(0.0f, static_cast<float>(size))};
    const float light = 0.25f + 0.5f * height + random.range(-0.14f, 0.14f);
    for (float along = 0; along < length; along += 0.7f) {
      const vec2 at = root + way * along;
      const int x = (static_cast<int>(at.x) + size) % size, y = (static_cast<int>(at.y) + size) % size;
      const float tip = along / length;
      pixels[static_cast<std::size_t>(y * size + x)] = {byte(light * (0.7f + 0.45f * tip)), byte(0.5f + way.x * 0.4f),
                                                        byte(0.5f + way.y * 0.4f), byte(height * tip)};
    }
  }
  return texture;
}

}  // namespace engine
