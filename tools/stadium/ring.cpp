#include "ring.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "presentation/ground/stadium_plan.hpp"

using engine::Mesh;
using engine::Pixel;
using engine::vec2;
using engine::vec3;

namespace {

std::uint8_t byte(float share) { return static_cast<std::uint8_t>(engine::clamp01(share) * 255 + 0.5f); }
Pixel tinted(vec3 color, float open) { return {byte(color.r), byte(color.g), byte(color.b), byte(open)}; }

bool crosses(vec2 a, vec2 b, vec2 c, vec2 d) {
  const auto side = [](vec2 p, vec2 q, vec2 r) { return (q.x - p.x) * (r.y - p.y) - (q.y - p.y) * (r.x - p.x); };
  return side(a, b, c) * side(a, b, d) < 0 && side(c, d, a) * side(c, d, b) < 0;
}

void addTriangles(Mesh& mesh, std::array<vec3, 4> points, std::array<vec2, 4> uvs, std::array<Pixel, 4> colors) {
  const auto first = static_cast<std::uint32_t>(mesh.positions.size());
  const vec3 normal = engine::unit(glm::cross(points[1] - points[0], points[2] - points[0]) +
                                   glm::cross(points[2] - points[0], points[3] - points[0]));
  mesh.positions.insert(mesh.positions.end(), points.begin(), points.end());
  mesh.normals.insert(mesh.normals.end(), 4, normal);
  mesh.uvs.insert(mesh.uvs.end(), uvs.begin(), uvs.end());
  mesh.colors.insert(mesh.colors.end(), colors.begin(), colors.end());
  mesh.triangles.insert(mesh.triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

}  // namespace

void addFace(Mesh& mesh, vec3 a, vec3 b, vec3 c, vec3 d, Band band, float openLow, float openHigh, float start,
             vec3 tint) {
  const Strip part = strip(band);
  const float from = start / part.length, to = from + glm::distance(a, d) / part.length;
  const Pixel low = tinted(tint, openLow), high = tinted(tint, openHigh);
  addTriangles(mesh, {a, b, c, d},
               {vec2(from, part.low), vec2(from, part.high), vec2(to, part.high), vec2(to, part.low)},
               {low, high, high, low});
}

void addHouse(Mesh& mesh, vec3 middle, vec3 size, float heading, Band sides, Band top, vec3 tint) {
  const engine::quat turn = engine::euler({0, heading, 0});
  const vec3 h = size * 0.5f;
  const auto at = [&](float x, float y, float z) { return middle + turn * (vec3(x, y, z) * h); };
  constexpr float kCorners[5][2] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
  // On high walls the band is repeated, one above the other.
  const Strip part = strip(sides);
  const int floors = std::max(1, static_cast<int>(std::lround(size.y / part.height)));
  for (int i = 0; i < 4; ++i)
    for (int k = 0; k < floors; ++k) {
      const float low = -1 + 2 * static_cast<float>(k) / static_cast<float>(floors);
      const float high = low + 2 / static_cast<float>(floors);
      const float *p = kCorners[i], *q = kCorners[i + 1];
      addFace(mesh, at(p[0], low, p[1]), at(p[0], high, p[1]), at(q[0], high, q[1]), at(q[0], low, q[1]), sides,
              k == 0 ? 0.5f : 0.8f, 0.8f, static_cast<float>(i * 7 + k * 9), tint);
    }
  addFace(mesh, at(-1, 1, -1), at(-1, 1, 1), at(1, 1, 1), at(1, 1, -1), top, 1, 1, 0, tint);
}

Ring::Ring(Mesh& walls, Mesh& grill, int sector)
    : walls_(walls),
      grill_(grill),
      left_(stadium_plan::edge(sector)),
      right_(stadium_plan::edge(sector + 1)),
      sector_(sector) {}

vec3 Ring::corner(bool left, vec2 point, float inset) const {
  const vec3 along = engine::unit(right_ - left_);
  return (left ? left_ : right_) * point.x + vec3(0, point.y, 0) + along * (left ? inset : -inset);
}

float Ring::open(vec2 point, vec2 normal) const {
  constexpr int kRays = 24;
  float seen = 0, all = 0;
  for (int i = 0; i < kRays; ++i) {
    const float angle = std::numbers::pi_v<float> * (static_cast<float>(i) + 0.5f) / kRays;
    const vec2 way{std::cos(angle), std::sin(angle)};
    const float weight = std::max(0.0f, glm::dot(way, normal)) + 0.15f;
    all += weight;
    // The lowest part of the sky over the pitch is hidden by the stands on the other side.
    if (way.x < 0 && angle > std::numbers::pi_v<float> * 0.92f) continue;
    const vec2 from = point + normal * 0.06f;
    if (std::ranges::none_of(shades_,
                             [&](auto& line) { return crosses(from, from + way * 200.0f, line.first, line.second); }))
      seen += weight;
  }
  return 0.12f + 0.88f * seen / all;
}

void Ring::face(vec2 from, vec2 to, Band band, float inset, float light) {
  const vec2 way = glm::normalize(to - from), normal{-way.y, way.x};  // points up, or towards the pitch
  const vec3 a = corner(true, from, inset), b = corner(true, to, inset), c = corner(false, to, inset),
             d = corner(false, from, inset);
  addFace(walls_, a, b, c, d, band, open(from, normal) * light, open(to, normal) * light,
          static_cast<float>(sector_) * strip(band).length * 0.37f, tint);
}

void Ring::side(bool left, vec2 from, vec2 to, Band band, float down) {
  const vec3 a = corner(left, {from.x, std::min(down, from.y)}, 0), b = corner(left, from, 0), c = corner(left, to, 0),
             d = corner(left, {to.x, std::min(down, to.y)}, 0);
  left ? addFace(walls_, d, c, b, a, band, 0.5f, 0.8f, 0, tint)
       : addFace(walls_, a, b, c, d, band, 0.5f, 0.8f, 0, tint);
}

void Ring::railing(vec2 foot, float high, bool isTruss) {
  const vec3 a = corner(true, foot, 0), d = corner(false, foot, 0), up{0, high, 0};
  const float length = glm::distance(a, d) / (isTruss ? 4.0f : 2.0f);
  const float low = isTruss ? 0.5f : 0.0f;
  addTriangles(
      grill_, {a, a + up, d + up, d}, {vec2(0, low), vec2(0, low + 0.5f), vec2(length, low + 0.5f), vec2(length, low)},
      {Pixel{255, 255, 255, 220}, Pixel{255, 255, 255, 220}, Pixel{255, 255, 255, 220}, Pixel{255, 255, 255, 220}});
}

vec3 Ring::at(float radius, float height, float along) const {
  const vec3 middle = engine::unit(left_ + right_);
  return middle * radius + vec3(0, height, 0) + engine::unit(right_ - left_) * along;
}

float Ring::heading() const { return static_cast<float>(sector_) * 360 / stadium_plan::kSectors + 180; }
