// What cricketers wear and carry: helmets, caps, hats, glasses, pads, gloves and bats.
#include <cmath>
#include <numbers>

#include "figure.hpp"
#include "rig.hpp"
#include "teams/kit_layout.hpp"

using namespace clay;
using engine::clamp01;
using engine::unit;
using J = Joint;

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

vec2 in(const kit::Area& area, float u, float v) {
  return {area.left + area.width * std::clamp(u, 0.02f, 0.98f),
          area.bottom + area.height * std::clamp(v, 0.02f, 0.98f)};
}

/// Gives what was added since `first` one spot of an area.
void paintAs(Mesh& mesh, std::size_t first, const kit::Area& area, Pixel tint = {255, 255, 255, 255}) {
  mesh.uvs.resize(mesh.positions.size());
  mesh.colors.resize(mesh.positions.size(), {255, 255, 255, 255});
  for (std::size_t i = first; i < mesh.positions.size(); ++i) mesh.uvs[i] = in(area, 0.5f, 0.5f), mesh.colors[i] = tint;
}

void bakeHelmet() {
  Clay clay;
  const vec3 middle{0, 1.712f, -0.008f};
  clay.ball(middle, {0.112f, 0.122f, 0.134f});
  // The ears' guards and the peak.
  clay.bothSides([](Clay& c, float side) { c.ball({0.088f * side, 1.655f, 0.004f}, {0.024f, 0.062f, 0.056f}, 0.03f); });
  clay.limb({0, 1.752f, 0.07f}, {0, 1.738f, 0.19f},
            {{0.0f, 0.095f, 0.011f}, {0.07f, 0.088f, 0.0065f}, {0.115f, 0.052f, 0.0045f}}, 0.012f, {0, 1, 0});
  // Room for the head and an opening for the face.
  clay.carve(middle, {0.098f, 0.108f, 0.118f}, 0.002f);
  clay.carve({0, 1.652f, 0.13f}, {0.088f, 0.084f, 0.115f}, 0.006f);
  clay.cut({0, 1.592f, 0}, unit(vec3(0, -1, -0.30f)));
  // Air slots over the crown.
  for (const float x : {-0.05f, -0.025f, 0.0f, 0.025f, 0.05f})
    clay.carve({x, 1.835f, 0.02f}, {0.0042f, 0.016f, 0.045f}, 0.002f);
  Mesh mesh = polygons(clay, {-0.14f, 1.56f, -0.16f}, {0.14f, 1.86f, 0.21f}, 0.005f, 900);
  shadeCorners(mesh, clay, 0.03f);
  mesh.uvs.clear();
  for (const vec3& p : mesh.positions)
    mesh.uvs.push_back(in(kit::kHeadgear, 0.5f + std::atan2(p.x, p.z) / (2 * kPi), (p.y - 1.56f) / 0.3f));

  const std::size_t first = mesh.positions.size();
  const auto bar = [&](float height, float reach, float drop) {
    vec3 before{0};
    for (int i = 0; i <= 12; ++i) {
      const float angle = (static_cast<float>(i) / 12 - 0.5f) * 2.5f;
      const vec3 at{std::sin(angle) * 0.108f, height - drop * (1 - std::cos(angle)), 0.012f + std::cos(angle) * reach};
      if (i > 0) mesh.addTube(before, at, 0.0026f, 0.0026f, 5, false);
      before = at;
    }
  };
  for (int i = 0; i < 4; ++i)
    bar(1.662f - 0.0235f * static_cast<float>(i), 0.143f - 0.004f * static_cast<float>(i), -0.012f);
  for (const float x : {-0.045f, 0.0f, 0.045f}) {
    const float z = 0.012f + std::sqrt(std::max(0.0f, 1 - x * x / 0.0117f)) * 0.141f;
    mesh.addTube({x, 1.664f, z}, {x, 1.590f, z - 0.011f}, 0.0026f, 0.0026f, 5, false);
  }
  paintAs(mesh, first, kit::kGrille);
  rig::tieTo(mesh, J::head);
  keep("props/helmet", mesh);
}

void bakeCaps() {
  for (const bool isHat : {false, true}) {
    Clay clay;
    clay.ball({0, 1.728f, -0.012f}, {0.0905f, 0.0925f, 0.1115f});
    if (isHat) {
      clay.cut({0, 1.742f, 0}, {0, -1, 0});
      clay.add(
          [](vec3 p) {
            // A wide brim that droops at the sides.
            const float r = glm::length(vec2(p.x / 0.92f, p.z + 0.01f));
            const float middle = 1.748f - 0.16f * std::max(0.0f, r - 0.095f) +
                                 0.02f * std::cos(std::atan2(p.x, p.z) * 2) * clamp01((r - 0.1f) * 12);
            return std::max(std::abs(p.y - middle) - 0.0048f, r - 0.172f);
          },
          0.008f);
    } else {
      clay.cut({0, 1.736f, 0}, unit(vec3(0, -1, 0.16f)));
      clay.limb({0, 1.748f, 0.055f}, {0, 1.727f, 0.19f},
                {{0.0f, 0.083f, 0.006f}, {0.06f, 0.078f, 0.0055f}, {0.115f, 0.044f, 0.0045f}}, 0.008f, {0, 1, 0});
      clay.ball({0, 1.8215f, -0.012f}, {0.0075f, 0.004f, 0.0075f}, 0.002f);
    }
    Mesh mesh = polygons(clay, {-0.2f, 1.68f, -0.2f}, {0.2f, 1.84f, 0.2f}, 0.005f, 420);
    shadeCorners(mesh, clay, 0.04f);
    for (const vec3& p : mesh.positions)
      mesh.uvs.push_back(in(kit::kHeadgear, 0.5f + std::atan2(p.x, p.z) / (2 * kPi), (p.y - 1.7f) / 0.14f));
    rig::tieTo(mesh, J::head);
    keep(isHat ? "props/hat" : "props/cap", mesh);
  }
}

void bakeSunglasses() {
  Clay clay;
  clay.add([](vec3 p) {
    // One curved pane before both eyes.
    const float round = std::abs(glm::length(vec2(p.x / 0.88f, p.z - 0.018f)) - 0.0865f) - 0.0026f;
    const float shape = std::abs(p.y - 1.6835f) - (0.0185f - 0.10f * std::max(0.0f, std::abs(p.x) - 0.035f) -
                                                   0.006f * std::exp(-p.x * p.x / 0.0001f));
    return std::max({round, shape, 0.032f - p.z});
  });
  Mesh mesh = polygons(clay, {-0.1f, 1.65f, 0.01f}, {0.1f, 1.72f, 0.13f}, 0.0025f, 220);
  for (const float side : {1.0f, -1.0f})
    mesh.addTube({0.0735f * side, 1.692f, 0.045f}, {0.0815f * side, 1.688f, -0.012f}, 0.0026f, 0.0022f, 5);
  mesh.uvs.assign(mesh.positions.size(), vec2(0.5f));
  mesh.colors.clear();
  rig::tieTo(mesh, J::head);
  keep("props/sunglasses", mesh);
}

/// Pads from the toes to over the knee: upright rolls, and a wing that covers the thigh's side.
void bakePads(const char* name, float top, float wide) {
  Mesh both;
  for (const float side : {1.0f, -1.0f}) {
    const Joint shin = rig::sided(side, J::shinR, J::shinL);
    const vec3 knee = engine::rest(shin).position;
    const auto at = [&](float x, float y, float z) { return rig::point(shin, {knee.x + x * side, y, z}); };
    const vec3 up = rig::turned(shin, {0, 1, 0}), out = rig::turned(shin, {side, 0, 0}), foot = at(0, 0, 0);
    Clay clay;
    clay.limb(at(0, 0, 0.002f), at(0, 1, 0.002f),
              {{0.07f, 0.088f * wide, 0.112f, 0.012f},
               {0.14f, 0.083f * wide, 0.108f, 0.004f},
               {0.34f, 0.094f * wide, 0.112f, 0.002f},
               {0.47f, 0.104f * wide, 0.120f, 0.008f},
               {0.58f, 0.106f * wide, 0.120f, 0.006f},
               {top, 0.100f * wide, 0.110f, 0.004f}});
    clay.limb(at(0, 0.47f, 0.108f), at(0, 0.57f, 0.108f),
              {{0.0f, 0.078f * wide, 0.022f}, {0.1f, 0.078f * wide, 0.022f}}, 0.012f);
    clay.carve(at(0, 0.32f, -0.022f), {0.084f * wide, 0.62f, 0.112f}, 0.01f);
    clay.cut(at(0, 0, -0.006f), {0, 0, -1});
    clay.cut(at(0, top, 0), up);
    clay.cut(at(0, 0.075f, 0), -up);
    clay.grow([=](vec3 p) {
      const vec3 off = p - foot;
      const float across = std::atan2(glm::dot(off, out), off.z + 0.02f), height = glm::dot(off, up);
      const float roll = std::abs(std::sin(across * 5.2f));
      const float knees = clamp01((0.055f - std::abs(height - 0.52f)) * 60);
      return (1 - knees) * 0.007f * std::sqrt(roll) + knees * 0.008f * std::sqrt(std::abs(std::sin(height * 95)));
    });
    const vec3 middle = at(0, 0.36f, 0.03f);
    Mesh mesh = polygons(clay, middle - vec3(0.17f, 0.36f, 0.16f), middle + vec3(0.17f, 0.40f, 0.16f), 0.008f, 600);
    shadeCorners(mesh, clay, 0.05f);
    for (const vec3& p : mesh.positions) {
      const vec3 off = p - foot;
      mesh.uvs.push_back(
          in(kit::kPads, 0.5f + std::atan2(glm::dot(off, out), off.z + 0.02f) / kPi, glm::dot(off, up) / 0.72f));
    }
    const std::size_t first = mesh.positions.size();
    for (const float height : {0.16f, 0.33f, 0.44f}) {
      vec3 before{0};
      for (int i = 0; i <= 8; ++i) {
        const float angle = kPi / 2 + kPi * static_cast<float>(i) / 8;
        const vec3 point = at(std::sin(angle) * 0.084f, height, std::cos(angle) * 0.088f);
        if (i > 0) mesh.addTube(before, point, 0.008f, 0.008f, 6, false);
        before = point;
      }
    }
    paintAs(mesh, first, kit::kPads, {225, 225, 225, 200});
    rig::tie(mesh, [&](vec3) {
      rig::Shares all{};
      all[static_cast<std::size_t>(shin)] = 1;
      return all;
    });
    both.append(mesh);
  }
  keep(name, both);
}

void bakeShoes() {
  Mesh both;
  for (const float side : {1.0f, -1.0f}) {
    const Joint foot = rig::sided(side, J::footR, J::footL);
    const vec3 rest = engine::rest(foot).position;
    const auto at = [&](float x, float y, float z) { return rig::point(foot, vec3(rest.x + x * side, y, z)); };
    Clay clay;
    clay.limb(at(0, 0.052f, -0.08f), at(0.004f, 0.036f, 0.22f),
              {{0.00f, 0.022f, 0.034f},
               {0.03f, 0.036f, 0.052f},
               {0.10f, 0.037f, 0.056f},
               {0.17f, 0.045f, 0.045f},
               {0.24f, 0.047f, 0.034f},
               {0.29f, 0.030f, 0.022f}},
              0.01f, rig::turned(foot, {0, 1, 0}));
    clay.limb(at(0, 0.05f, -0.018f), at(0, 0.15f, -0.018f), {{0, 0.036f, 0.046f}, {0.075f, 0.036f, 0.044f}}, 0.03f);
    // The sole is wider than the shoe.
    clay.limb(at(0, 0.01f, -0.082f), at(0.004f, 0.01f, 0.22f),
              {{0.0f, 0.024f, 0.012f},
               {0.04f, 0.037f, 0.013f},
               {0.13f, 0.037f, 0.012f},
               {0.22f, 0.049f, 0.013f},
               {0.30f, 0.028f, 0.012f}},
              0.004f, rig::turned(foot, {0, 1, 0}));
    clay.cut(at(0, 0, 0), rig::turned(foot, {0, -1, 0}));
    Mesh mesh = polygons(clay, at(0, 0.06f, 0.07f) - vec3(0.1f, 0.09f, 0.18f),
                         at(0, 0.06f, 0.07f) + vec3(0.1f, 0.11f, 0.18f), 0.006f, 350);
    shadeCorners(mesh, clay, 0.05f);
    unwrap(
        mesh, [](vec3, vec3) { return 0; },
        [&](int, vec3 p) {
          const vec3 off = p - at(0, 0, 0);
          const kit::Area& area = kit::kShoes;
          return vec2(area.left + area.width * std::clamp(0.5f + off.z * 1.3f, 0.01f, 0.99f),
                      area.bottom + area.height * std::clamp(off.y / 0.13f, 0.01f, 0.99f));
        });
    both.append(mesh);
  }
  rig::tie(both);
  keep("body/shoes", both);
}

/// Hangs from where the hand closes round it: the toe lies along -y, the face looks along +z.
void bakeBat() {
  Clay blade;
  blade.limb({0, -0.24f, 0}, {0, -1, 0},
             {{-0.03f, 0.022f, 0.016f, 0},
              {0.02f, 0.044f, 0.018f, 0},
              {0.07f, 0.054f, 0.020f, 0},
              {0.55f, 0.054f, 0.022f, 0},
              {0.572f, 0.048f, 0.018f, 0}},
             0);
  blade.cut({0, 0, 0.012f}, {0, 0, 1});  // the flat face
  // The back swells towards the sweet spot and has a ridge in the middle.
  blade.add(
      [](vec3 p) {
        const float down = clamp01((-p.y - 0.26f) / 0.54f),
                    swell = 0.018f + 0.030f * std::sin(std::pow(down, 0.9f) * 2.75f);
        const float back =
            std::max({-(p.z + swell * (1 - std::pow(std::min(1.0f, std::abs(p.x) / 0.054f), 1.5f)) + 0.006f),
                      std::abs(p.x) - 0.054f, p.z - 0.012f});
        return std::max({back, p.y + 0.27f, -0.812f - p.y});
      },
      0.006f);
  Mesh bat = polygons(blade, {-0.075f, -0.84f, -0.08f}, {0.075f, -0.18f, 0.04f}, 0.006f, 300);
  shadeCorners(bat, blade, 0.03f);
  // v runs along the bat: the blade from 0 to 0.7, the grip above it.
  for (const vec3& p : bat.positions)
    bat.uvs.emplace_back(0.5f + p.x * 6, std::clamp((p.y + 0.82f) / 0.58f * 0.7f, 0.0f, 0.69f));
  const std::size_t first = bat.positions.size();
  for (int i = 0; i < 12; ++i) {
    const float low = -0.25f + 0.032f * static_cast<float>(i);
    bat.addTube({0, low, 0}, {0, low + 0.032f, 0}, 0.0170f, 0.0158f, 10, i == 11);
  }
  bat.uvs.resize(bat.positions.size());
  bat.colors.resize(bat.positions.size(), {255, 255, 255, 255});
  for (std::size_t i = first; i < bat.positions.size(); ++i) bat.uvs[i] = {0.5f, 0.9f};
  bat.changed();
  keep("bat", bat);

  constexpr int kWide = 64, kHigh = 512;
  engine::Texture willow("bat", kWide, kHigh);
  for (int y = 0; y < kHigh; ++y)
    for (int x = 0; x < kWide; ++x) {
      const float v = static_cast<float>(y) / kHigh, u = static_cast<float>(x) / kWide;
      const float grain = 0.93f + 0.07f * std::sin(u * 70 + std::sin(v * 9) * 0.8f);
      vec3 color = vec3(0.88f, 0.76f, 0.56f) * grain;
      if (v > 0.50f && v < 0.62f)
        color = glm::mix(color, vec3(0.78f, 0.10f, 0.10f), u > 0.2f && u < 0.8f ? 0.9f : 0.0f);  // the maker's label
      if (v < 0.012f) color *= 0.6f;
      if (v > 0.7f) color = vec3(0.12f, 0.13f, 0.16f);
      const auto byte = [](float c) { return static_cast<std::uint8_t>(clamp01(c) * 255); };
      willow.setPixel(x, y, {byte(color.r), byte(color.g), byte(color.b), 255});
    }
  keep("bat", willow);
}

}  // namespace

void addGear(Jobs& jobs) {
  jobs.insert(jobs.end(), {bakeHelmet, bakeCaps, bakeSunglasses, bakeShoes, bakeBat});
  jobs.push_back([] { bakePads("props/legPads", 0.70f, 1.0f); });
  jobs.push_back([] { bakePads("props/keeperLegPads", 0.60f, 0.97f); });
}
