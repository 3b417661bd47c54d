// Makes what stands behind the stands: floodlights, big screens, and the town.
#include <cmath>
#include <numbers>
#include <string>

#include "engine/random.hpp"
#include "presentation/ground/stadium_plan.hpp"
#include "ring.hpp"
#include "stadium.hpp"

using engine::Mesh;
using engine::vec2;
using engine::vec3;
using stadium_plan::kWedges;

namespace {

constexpr float kTower = 95, kTowerHigh = 58;
constexpr vec3 kHead{14, 12, 1.2f};  // width, height and depth of the lamps on a tower

/// Adds a shape that has the colour of one spot of a band.
void addShape(Mesh& to, Mesh shape, Band band, engine::Pixel tint = {255, 255, 255, 235}) {
  const Strip part = strip(band);
  shape.uvs.assign(shape.positions.size(), {0.13f, glm::mix(part.low, part.high, 0.5f)});
  shape.colors.assign(shape.positions.size(), tint);
  to.append(shape);
}

/// The place of a tower's lamps. They point 15 degrees down, at the middle of the ground.
engine::Pose headOf(int tower) {
  const vec3 at{tower == 1 || tower == 2 ? -kTower : kTower, kTowerHigh, tower >= 2 ? -kTower : kTower};
  return {at, engine::lookRotation(vec3(-at.x, 0, -at.z)) * engine::euler({15, 0, 0})};
}

void makeTowers() {
  Mesh towers("ground/towers"), lamps("ground/lamps");
  for (int tower = 0; tower < 4; ++tower) {
    const engine::Pose head = headOf(tower);
    Mesh steel;
    for (const vec2 foot : {vec2(-2.2f, -2.2f), vec2(2.2f, -2.2f), vec2(2.2f, 2.2f), vec2(-2.2f, 2.2f)})
      steel.addTube({head.position.x + foot.x, 0, head.position.z + foot.y},
                    {head.position.x + foot.x * 0.35f, kTowerHigh + 4, head.position.z + foot.y * 0.35f}, 0.32f, 0.22f,
                    6, false);
    for (float y = 6; y < kTowerHigh; y += 6) {
      const float wide = 4.4f * glm::mix(1.0f, 0.35f, y / kTowerHigh);
      steel.addBox({head.position.x, y, head.position.z}, {wide, 0.18f, wide});
    }
    addShape(towers, steel, Band::concrete);
    Mesh frame;
    frame.addBox({0, 0, -0.7f}, kHead);
    Mesh placed;
    placed.append(frame, head);
    addShape(towers, placed, Band::dark, {160, 160, 165, 235});
    for (int row = 0; row < 10; ++row)
      for (int column = 0; column < 14; ++column) {
        const vec3 middle{static_cast<float>(column) - 6.5f, (static_cast<float>(row) - 4.5f) * 1.18f, 0.02f};
        const vec3 x{0.36f, 0, 0}, y{0, 0.4f, 0};
        Mesh lamp;
        lamp.addQuad(middle + x - y, middle + x + y, middle - x + y, middle - x - y);
        Mesh glass = lamp;
        for (vec3& p : glass.positions) p.z -= 0.05f;
        Mesh there;
        there.append(glass, head);
        addShape(towers, there, Band::roof, {200, 205, 210, 235});
        lamps.append(lamp, head);
      }
  }
  keep(towers.name, towers);
  keep(lamps.name, lamps);
  Mesh glow("ground/glow");
  glow.addQuad({-24, -24, 0}, {-24, 24, 0}, {24, 24, 0}, {24, -24, 0});
  keep(glow.name, glow);
}

void makeScreens() {
  constexpr float kWide = 10, kHigh = 5.5f;
  // The screen's front faces -z, like everything that hangs in the stands.
  Mesh screen("ground/screen"), frame("ground/screen_frame"), sight("ground/sight_screen");
  screen.addQuad({-kWide, -kHigh, -0.3f}, {-kWide, kHigh, -0.3f}, {kWide, kHigh, -0.3f}, {kWide, -kHigh, -0.3f});
  keep(screen.name, screen);
  Mesh box;
  box.addBox({0, 0, 0.6f}, {kWide * 2 + 1.2f, kHigh * 2 + 1.2f, 1.7f});
  for (const float side : {-7.0f, 7.0f}) box.addTube({side, -27.5f, 3}, {side, 4, 1.4f}, 0.45f, 0.35f, 8, false);
  addShape(frame, box, Band::dark, {255, 255, 255, 220});
  keep(frame.name, frame);
  sight.addBox({0, 3.2f, 0}, {12, 6, 0.25f});
  sight.addBox({0, 0.15f, 0}, {11, 0.3f, 1.2f});
  keep(sight.name, sight);
}

constexpr float kRound = 2 * std::numbers::pi_v<float>;

void addTree(Mesh& town, vec3 foot, float size, engine::Random& random) {
  Mesh crown;
  for (int bough = 0; bough < 3; ++bough) {
    const vec3 middle{random.range(-0.55f, 0.55f), 0.6f + 0.35f * static_cast<float>(bough),
                      random.range(-0.55f, 0.55f)};
    crown.addSphere(foot + middle * size, vec3(0.8f, 0.6f, 0.8f) * size * random.range(0.75f, 1.05f), 4, 6);
  }
  crown.calculateNormals(120);
  const auto tone = static_cast<std::uint8_t>(random.range(150, 255));
  const Strip part = strip(Band::leaves);
  crown.uvs.clear();
  for (const vec3& p : crown.positions) {
    const float up = engine::clamp01(p.y / size / 2);
    crown.uvs.emplace_back(p.x * 0.11f, glm::mix(part.low, part.high, 0.2f + 0.6f * up));
    crown.colors.push_back(
        {tone, tone, static_cast<std::uint8_t>(tone * 0.9f), static_cast<std::uint8_t>(90 + 150 * up)});
  }
  town.append(crown);
}

/// Makes one part of the town: houses along the streets, trees between them, and hills in the distance.
void makeTown(int wedge) {
  Mesh town("ground/town" + std::to_string(wedge));
  engine::Random random(21 + static_cast<std::uint64_t>(wedge));
  const auto onRing = [&](float radius, float share) {
    const float turn = (static_cast<float>(wedge) + share) * kRound / kWedges;
    return vec3(std::sin(turn) * radius, 0, std::cos(turn) * radius);
  };
  constexpr int kSteps = 6;
  const auto ring = [&](float from, float to, float low, float high, Band band, vec3 tint) {
    for (int i = 0; i < kSteps; ++i) {
      const float a = static_cast<float>(i) / kSteps, b = static_cast<float>(i + 1) / kSteps;
      const vec3 down{0, low, 0}, up{0, high, 0};
      addFace(town, onRing(from, a) + down, onRing(to, a) + up, onRing(to, b) + up, onRing(from, b) + down, band, 0.9f,
              0.9f, static_cast<float>(i) * 3, tint);
    }
  };
  ring(84, 150, -0.05f, -0.05f, Band::concrete, vec3(0.75f));
  ring(150, 420, -0.3f, -0.3f, Band::leaves, vec3(0.95f));
  ring(420, 900, -2, 26, Band::leaves, vec3(0.7f, 0.75f, 0.8f));
  for (int i = 0; i < 420 / kWedges; ++i) {
    const vec3 foot = onRing(215 + 300 * std::pow(random.value(), 1.2f), random.value());
    const bool isHigh = random.chance(13);
    const vec3 size{random.range(10.0f, 24.0f), isHigh ? random.range(24.0f, 62.0f) : random.range(6.0f, 18.0f),
                    random.range(10.0f, 22.0f)};
    const float tone = random.range(0.65f, 1.0f);
    const vec3 tint{tone, tone * random.range(0.95f, 1.0f), tone * random.range(0.86f, 1.0f)};
    addHouse(town, foot + vec3(0, size.y / 2 - 0.5f, 0), size,
             glm::degrees(std::atan2(foot.x, foot.z)) + random.range(-25.0f, 25.0f), Band::windows, Band::roof, tint);
  }
  for (int i = 0; i < 240 / kWedges; ++i)
    addTree(town, onRing(142 + 130 * std::pow(random.value(), 2.0f), random.value()), random.range(6.0f, 11.0f),
            random);
  keep(town.name, town);
}

}  // namespace

void addSurroundings(Jobs& jobs) {
  jobs.insert(jobs.end(), {makeTowers, makeScreens});
  for (int wedge = 0; wedge < kWedges; ++wedge) jobs.push_back([wedge] { makeTown(wedge); });
}
