#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/texture.hpp"

/// Soft noise without a grid that shows: 0 to 1, one hump about every metre of `at`.
class Cloud {
 public:
  explicit Cloud(std::uint64_t seed);
  float operator()(engine::vec2 at) const;
  /// With ever smaller humps on the large ones.
  float rough(engine::vec2 at, int layers = 4) const;

 private:
  static constexpr int kSize = 128;
  std::vector<float> grid_;
};

/// A picture of a piece of ground, painted in metres.
class Canvas {
 public:
  Canvas(engine::vec2 low, engine::vec2 high, int width, int height);

  engine::vec2 at(int x, int y) const;
  engine::vec4& operator()(int x, int y) { return pixels_[static_cast<std::size_t>(y * width_ + x)]; }
  int width() const { return width_; }
  int height() const { return height_; }
  /// A bar of paint between two corners; soft at its edges, and worn where `wear` is high.
  void bar(engine::vec2 from, engine::vec2 to, engine::vec3 color, const Cloud& wear, float worn = 0.35f);

  engine::Texture texture(const char* name) const;

 private:
  engine::vec2 low_, size_;
  int width_, height_;
  std::vector<engine::vec4> pixels_;
};
