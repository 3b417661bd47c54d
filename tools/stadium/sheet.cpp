// Makes the texture of everything around the grass, for each ground by day and under lights. Its opacity says how much
// a spot shines by itself.
#include "sheet.hpp"

#include <cmath>

#include "paint.hpp"
#include "presentation/ground/stadium_plan.hpp"
#include "stadium.hpp"

using engine::clamp01;
using engine::vec2;
using engine::vec3;
using engine::vec4;

namespace {

constexpr int kSize = 1024;
constexpr float kEdge = 2;  // pixels between two bands, so that they do not mix

struct BandSize {
  int pixels;
  float length, height;
};
// The size of each band in the order of `Band`, beginning with the lowest row of the texture.
constexpr BandSize kBands[] = {
    {24, 8, 1},      // dark
    {112, 8, 0.9f},  // concrete
    {64, 8, 0.5f},   // seats
    {176, 12, 2},    // wall
    {224, 18, 4},    // glass
    {56, 12, 1},     // ribbon
    {96, 12, 3},     // under
    {56, 12, 3},     // roof
    {96, 8, 2},      // brick
    {72, 24, 6},     // windows
    {48, 8, 2},      // leaves
};
static_assert(std::size(kBands) == static_cast<std::size_t>(Band::count));

int lowestRow(Band band) {
  int row = 0;
  for (int i = 0; i < static_cast<int>(band); ++i) row += kBands[i].pixels;
  return row;
}

/// A point of a band. `at` is in metres along and up the band.
struct Spot {
  vec2 at;
  const stadium_plan::Ground& ground;
  const Cloud& cloud;
  bool isLit;

  /// 1 inside a mark that is repeated every `step` metres and is `width` wide, and 0 outside.
  float every(float step, float width, float from = 0) const {
    const float along = at.x - from - std::floor((at.x - from) / step) * step;
    return glm::smoothstep(0.0f, 0.02f, along) * glm::smoothstep(width + 0.02f, width, along);
  }
  float grime(float size = 1) const { return cloud.rough(at / size); }
  int cell(float step) const { return static_cast<int>(std::floor(at.x / step)); }
};

vec4 concrete(const Spot& s) {
  const float joint = s.every(4, 0.03f);
  return vec4(vec3(0.58f, 0.57f, 0.55f) * (0.94f + 0.08f * s.grime(2.5f)) * (1 - 0.25f * joint), 0);
}

vec4 seats(const Spot& s) {
  const float along = s.at.x - std::floor(s.at.x / 0.5f) * 0.5f;
  const float aside = std::abs(along - 0.25f);
  const bool isBack = aside < 0.215f && s.at.y < 0.47f - 1.2f * aside * aside;
  if (!isBack) return {0.20f, 0.20f, 0.20f, 0};
  return vec4(s.ground.seats * (0.75f + 0.5f * s.at.y + 0.3f * aside), 0);
}

vec4 wall(const Spot& s) {
  vec3 color = glm::mix(s.ground.seats * 0.75f, vec3(0.2f), 0.25f);
  if (s.at.y > 1.78f) color = vec3(0.78f);  // a rail on top
  if (s.at.y < 0.25f) color = vec3(0.25f);
  color *= 1 - 0.3f * s.every(3, 0.04f);
  return vec4(color * (0.9f + 0.2f * s.grime()), 0);
}

/// 1 where somebody stands at a window, and 0 elsewhere.
float guest(const Spot& s) {
  constexpr float kPlace = 0.75f;
  const float own = s.cloud(vec2(static_cast<float>(s.cell(kPlace)) * 7.3f, 21.0f));
  if (own < 0.4f) return 0;
  const vec2 at = s.at - vec2((static_cast<float>(s.cell(kPlace)) + 0.2f + 0.5f * own) * kPlace, 1.35f + 0.5f * own);
  const float head = glm::length((at - vec2(0, 0.27f)) * vec2(1, 0.8f)) - 0.095f;
  const float body = glm::length(vec2(std::max(std::abs(at.x) - 0.09f, 0.0f), std::max(at.y, 0.0f))) - 0.13f;
  return glm::smoothstep(0.02f, -0.02f, std::min(head, body));
}

vec4 glass(const Spot& s) {
  const bool isFrame = s.at.y < 0.35f || s.at.y > 3.6f || s.every(3, 0.14f) > 0.5f || std::abs(s.at.y - 1.25f) < 0.03f;
  if (isFrame) return {0.80f, 0.80f, 0.78f, 0};
  // People and lamps behind the windows. Some rooms are dark.
  const float room = s.cloud(vec2(static_cast<float>(s.cell(3)) * 5.3f, 9.0f));
  const float people = guest(s);
  const vec3 day = glm::mix(vec3(0.16f, 0.22f, 0.28f), vec3(0.46f, 0.58f, 0.70f), s.at.y / 4 * 0.8f);
  const vec3 lamp = vec3(1.0f, 0.86f, 0.62f) * (0.45f + 0.5f * clamp01(s.at.y / 3.5f)) * (0.55f + 0.45f * room);
  const vec3 color = glm::mix(s.isLit ? lamp : day, vec3(0.12f, 0.10f, 0.10f), people * 0.75f);
  return vec4(color, s.isLit ? 0.45f * (1 - people) : 0);
}

vec4 ribbon(const Spot& s) {
  const bool isEdge = s.at.y < 0.08f || s.at.y > 0.92f;
  const vec3 color = s.cell(6) % 2 ? s.ground.seats : glm::mix(s.ground.otherSeats, vec3(1), 0.1f);
  return vec4(isEdge ? vec3(0.85f) : color * 0.9f, s.isLit && !isEdge ? 0.5f : 0);
}

vec4 under(const Spot& s) {
  const float rib = std::max(s.every(4, 0.3f), s.every(1, 0.06f) * 0.4f);
  const bool isLamp = s.isLit && s.every(4, 0.9f, 1.6f) > 0.5f && std::abs(s.at.y - 2.2f) < 0.05f;
  if (isLamp) return {1, 0.97f, 0.9f, 1};
  return vec4(glm::mix(vec3(0.74f, 0.75f, 0.78f), vec3(0.44f, 0.45f, 0.48f), rib), s.isLit ? 0.03f : 0.05f);
}

vec4 roof(const Spot& s) {
  return vec4(vec3(0.86f, 0.87f, 0.88f) * (0.92f + 0.1f * s.grime(2)) * (1 - 0.14f * s.every(1.5f, 0.05f)), 0);
}

vec4 brick(const Spot& s) {
  const float course = s.at.y / 0.125f;
  const float shift = static_cast<int>(course) % 2 ? 0.125f : 0.0f;
  const bool isJoint = course - std::floor(course) < 0.16f || s.every(0.25f, 0.02f, shift) > 0.5f;
  const float own = s.cloud(vec2(std::floor((s.at.x - shift) / 0.25f) * 3.1f, std::floor(course) * 2.7f));
  return vec4(isJoint ? vec3(0.62f, 0.56f, 0.50f) : vec3(0.56f, 0.30f, 0.22f) * (0.8f + 0.4f * own), 0);
}

/// A house as seen from afar: two floors of windows, some of them with light.
vec4 windows(const Spot& s) {
  const float floorAt = s.at.y - std::floor(s.at.y / 3) * 3;
  const bool isPane = s.every(3, 1.7f, 0.6f) > 0.5f && floorAt > 0.9f && floorAt < 2.4f;
  if (!isPane) return vec4(vec3(0.74f, 0.72f, 0.68f) * (0.9f + 0.15f * s.grime(3)), 0);
  const float own = s.cloud(vec2(static_cast<float>(s.cell(3)) * 7.1f, std::floor(s.at.y / 3) * 5.3f + 3));
  if (s.isLit && own > 0.52f) return {1.0f, 0.82f, 0.55f, 0.5f * own};
  return vec4(vec3(0.30f, 0.37f, 0.45f) * (0.7f + 0.6f * own), 0);
}

vec4 leaves(const Spot& s) {
  const float leaf = s.cloud.rough(s.at * 6.0f, 3);
  return vec4(glm::mix(vec3(0.21f, 0.32f, 0.13f), vec3(0.29f, 0.40f, 0.16f), glm::smoothstep(0.3f, 0.75f, leaf)), 0);
}

constexpr vec4 (*kPaint[])(const Spot&) = {
    [](const Spot&) { return vec4(0.05f, 0.05f, 0.06f, 0); },
    concrete,
    seats,
    wall,
    glass,
    ribbon,
    under,
    roof,
    brick,
    windows,
    leaves,
};

/// Paints the texture of a ground. With `step` 2 it has half the size, for what is only seen from afar.
void paint(const std::string& name, const stadium_plan::Ground& ground, bool isLit, int step) {
  const Cloud cloud(5);
  Canvas canvas({0, 0}, {1, 1}, kSize / step, kSize / step);
  for (int band = 0; band < static_cast<int>(Band::count); ++band) {
    const BandSize& size = kBands[band];
    const int first = lowestRow(static_cast<Band>(band));
    for (int row = 0; row < size.pixels; row += step)
      for (int x = 0; x < kSize; x += step) {
        const float up = (static_cast<float>(row) + 0.5f - kEdge) / (static_cast<float>(size.pixels) - 2 * kEdge);
        const vec2 at{(static_cast<float>(x) + 0.5f) / kSize * size.length, clamp01(up) * size.height};
        canvas(x / step, (first + row) / step) = kPaint[band]({at, ground, cloud, isLit});
      }
  }
  keep(name, canvas.texture(name.c_str()));
}

/// Paints bars on a transparent ground. The lower half is a railing of 2 x 1 m, and the upper half is a truss of 4 x 2
/// m.
void paintGrill(const std::string& name, bool isLit) {
  Canvas canvas({0, 0}, {4, 4}, 256, 256);
  for (int y = 0; y < canvas.height(); ++y)
    for (int x = 0; x < canvas.width(); ++x) {
      const vec2 at = canvas.at(x, y);
      const bool isRailing = at.y < 2;
      const vec2 p = isRailing ? at * 0.5f : at - vec2(0, 2);  // in metres
      bool solid = false;
      if (isRailing) {
        const float post = p.x - std::floor(p.x), rung = p.x * 8 - std::floor(p.x * 8);
        solid = post < 0.05f || p.y > 0.93f || p.y < 0.05f || (rung < 0.2f && p.y < 0.93f);
      } else {
        const float along = p.x / 2 - std::floor(p.x / 2), slant = std::abs(along * 2 - 1) * 2;
        solid = p.y > 1.82f || p.y < 0.18f || std::abs(p.y - slant) < 0.12f;
      }
      const float tone = (isRailing ? 0.55f : 0.78f) * (isLit ? 0.9f : 1.0f);
      canvas(x, y) = vec4(vec3(tone), solid ? 1 : 0);
    }
  keep(name, canvas.texture(name.c_str()));
}

}  // namespace

Strip strip(Band band) {
  const BandSize& size = kBands[static_cast<int>(band)];
  const auto low = static_cast<float>(lowestRow(band));
  return {(low + kEdge) / kSize, (low + static_cast<float>(size.pixels) - kEdge) / kSize, size.length, size.height};
}

void addSheets(Jobs& jobs) {
  for (const auto& ground : stadium_plan::grounds())
    for (const stadium_plan::Look& look : ground.looks)
      for (const bool isLit : {false, true})
        jobs.push_back([&ground, &look, isLit] {
          const std::string name(isLit ? look.night : look.day);
          if (look.use == stadium_plan::Use::grill) return paintGrill(name, isLit);
          paint(name, ground, isLit, look.use == stadium_plan::Use::town ? 2 : 1);
        });
}
