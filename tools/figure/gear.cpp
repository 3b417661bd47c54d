// What cricketers wear and carry: helmets, caps, hats, glasses, pads, shoes and bats.
#include <cmath>

#include "figure.hpp"
#include "heads.hpp"
#include "rig.hpp"
#include "teams/look/kit_layout.hpp"

using namespace clay;
using engine::clamp01;
using engine::unit;
using J = Joint;

namespace {

using clay::kPi;

/// Gives everything that was added since `first` the colour of one spot in an area of the texture.
void paintAs(Mesh& mesh, std::size_t first, const kit::Area& area, Pixel tint = {255, 255, 255, 255}) {
  mesh.uvs.resize(mesh.positions.size());
  mesh.colors.resize(mesh.positions.size(), {255, 255, 255, 255});
  for (std::size_t i = first; i < mesh.positions.size(); ++i) mesh.uvs[i] = area.at(0.5f, 0.5f), mesh.colors[i] = tint;
}

/// Joins rows of points to a surface. All rows have the same length. The texture coordinates are columns and rows, from
/// 0 to 1. Seen from outside, a row runs to the right, and the rows follow each other upwards.
Mesh skinOver(const std::vector<std::vector<vec3>>& rows, float smoothBelow) {
  Mesh mesh;
  const auto width = static_cast<std::uint32_t>(rows.front().size());
  for (std::size_t r = 0; r < rows.size(); ++r)
    for (std::uint32_t i = 0; i < width; ++i) {
      mesh.positions.push_back(rows[r][i]);
      mesh.uvs.emplace_back(static_cast<float>(i) / static_cast<float>(width - 1),
                            static_cast<float>(r) / static_cast<float>(rows.size() - 1));
    }
  for (std::uint32_t r = 0; r + 1 < rows.size(); ++r)
    for (std::uint32_t i = 0; i + 1 < width; ++i) {
      const std::uint32_t a = r * width + i, b = a + width;
      mesh.triangles.insert(mesh.triangles.end(), {a, b, a + 1, a + 1, b, b + 1});
    }
  mesh.calculateNormals(smoothBelow);
  return mesh;
}

// What is worn on the head. It is modelled on the sculpture.

/// Writes a piece of headgear. A thin one keeps all its triangles for the view from afar, because fewer would leave
/// nothing of it.
void keepOnHead(const char* name, Mesh& mesh, bool isThin = false) {
  for (vec3& p : mesh.positions) p = heads::onFigure(p);
  rig::tieTo(mesh, J::head);
  if (isThin) mesh.simpler.assign(2, std::make_shared<Mesh>(mesh));
  keep(name, mesh);
}

/// The place in the texture. Both halves of the head show the same picture.
vec2 onHeadgear(vec3 p, float low, float high) {
  return kit::kHeadgear.at(0.5f - std::abs(std::atan2(p.x, p.z)) / (2 * kPi), (p.y - low) / (high - low));
}

void bakeHelmet() {
  const vec3 middle{0, 1.7290f, -0.0100f}, inside{0.0920f, 0.0900f, 0.1120f};
  Clay clay;
  clay.ball(middle, {0.1030f, 0.1020f, 0.1240f});
  for (const float side : {1.0f, -1.0f})
    clay.ball({0.0740f * side, 1.6850f, -0.0140f}, {0.0270f, 0.0560f, 0.0560f}, 0.02f);  // over the ears
  // Makes room for the head, and an opening for the face.
  clay.carve(middle, inside, 0.001f);
  clay.carve({0, 1.6560f, 0.1250f}, {0.0860f, 0.0830f, 0.1000f}, 0.006f);
  // The peak, which is bent around the forehead.
  clay.add(
      [=](vec3 p) {
        const float out = p.z - 0.075f, bend = 1.7480f - 0.16f * out - 2.6f * p.x * p.x;
        const float edge = std::hypot(p.x / 0.088f, std::max(0.0f, out - 0.030f) / 0.078f) - 1;
        const float head = 1 - glm::length((p - middle) / inside);
        // Its edge is round. A sharp one would be jagged, and glint.
        constexpr float kRound = 0.0044f;
        const vec2 off{std::abs(p.y - bend), edge * 0.07f + kRound};
        const float plate = glm::length(glm::max(off, 0.0f)) - kRound;
        return std::max({plate, 0.060f - p.z, head * 0.1f});
      },
      0.009f);
  clay.cut({0, 1.6360f, 0.02f}, unit(vec3(0, -1, -0.10f)));
  // The edge of the peak is thin and glossy: large triangles would make it jagged.
  Mesh mesh = polygons(clay, {-0.14f, 1.58f, -0.16f}, {0.14f, 1.87f, 0.20f}, 0.0030f, 940,
                       [](vec3 p) { return p.z > 0.080f && p.y > 1.70f ? 5.0f : 1.0f; });
  slice(mesh, [](vec3 p) { return p.z > 0.05f ? p.x : 1.0f; });  // both halves of the crest meet there
  shadeCorners(mesh, clay, 0.03f);
  for (const vec3& p : mesh.positions) mesh.uvs.push_back(onHeadgear(p, 1.60f, 1.85f));

  // The grille. Its bars begin at a plate on each ear and run around face and chin, and upright bars hold them.
  const std::size_t first = mesh.positions.size();
  struct Bar {
    float atEar, inFront, reach;
  };
  constexpr Bar kBars[] = {
      {1.690f, 1.664f, 0.143f}, {1.677f, 1.632f, 0.144f}, {1.664f, 1.600f, 0.137f}, {1.651f, 1.566f, 0.118f}};
  const auto place = [](const Bar& bar, float angle) {
    const float front = std::cos(angle);
    return vec3(std::sin(angle) * 0.104f, glm::mix(bar.atEar, bar.inFront, front), 0.004f + front * bar.reach);
  };
  const auto rod = [&](vec3 from, vec3 to) { mesh.addTube(from, to, 0.0026f, 0.0026f, 4, false); };
  constexpr int kSteps = 10;
  const auto angle = [](int step) { return (static_cast<float>(step) / kSteps - 0.5f) * kPi; };
  for (const Bar& bar : kBars)
    for (int i = 0; i < kSteps; ++i) rod(place(bar, angle(i)), place(bar, angle(i + 1)));
  for (const float side : {1.0f, -1.0f}) {
    for (int i = 0; i < 3; ++i) rod(place(kBars[i], 0.63f * side), place(kBars[i + 1], 0.63f * side));
    mesh.addBox({0.103f * side, 1.675f, -0.004f}, {0.006f, 0.060f, 0.022f});
  }
  paintAs(mesh, first, kit::kGrille);
  keepOnHead("props/helmet", mesh);
}

void bakeCap() {
  Clay clay;
  clay.ball({0, 1.7330f, -0.0110f}, {0.0900f, 0.0920f, 0.1110f});
  clay.cut({0, 1.7440f, 0}, unit(vec3(0, -1, 0.16f)));
  clay.add(
      [](vec3 p) {
        const float out = p.z - 0.070f, bend = 1.7560f - 0.20f * out - 3.2f * p.x * p.x;
        const float edge = std::hypot(p.x / 0.078f, std::max(0.0f, out - 0.020f) / 0.082f) - 1;
        return std::max({std::abs(p.y - bend) - 0.0028f, edge * 0.07f, 0.060f - p.z});
      },
      0.006f);
  clay.ball({0, 1.8255f, -0.0110f}, {0.0070f, 0.0040f, 0.0070f}, 0.002f);
  Mesh mesh = polygons(clay, {-0.2f, 1.68f, -0.2f}, {0.2f, 1.84f, 0.2f}, 0.0042f, 480);
  shadeCorners(mesh, clay, 0.04f);
  for (const vec3& p : mesh.positions) mesh.uvs.push_back(onHeadgear(p, 1.70f, 1.83f));
  keepOnHead("props/cap", mesh);
}

void bakeHat() {
  // Rings from the lower side of the brim over its edge to the crown. They fit closely above brows and ears.
  struct Ring {
    float out, up;  // beyond the head, and above the line where the hat sits; metres
    float light;    // how much of the sky it sees
  };
  constexpr Ring kRings[] = {
      {-0.030f, 0.0020f, 0.35f}, {-0.004f, -0.0010f, 0.45f}, {0.030f, -0.0050f, 0.60f}, {0.058f, -0.0110f, 0.75f},
      {0.0605f, -0.0100f, 1},    {0.058f, -0.0085f, 1},      {0.030f, -0.0020f, 0.95f}, {0.003f, 0.0030f, 0.70f},
      {0.002f, 0.0170f, 0.9f},   {0.0005f, 0.0180f, 0.75f},  {-0.002f, 0.0450f, 1},     {-0.007f, 0.0690f, 1},
      {-0.017f, 0.0880f, 1},     {-0.035f, 0.1000f, 1},      {-0.060f, 0.1050f, 1},     {-0.114f, 0.1065f, 1}};
  constexpr int kAround = 28;
  std::vector<std::vector<vec3>> rows;
  for (const Ring& ring : kRings) {
    rows.emplace_back();
    const float onBrim = clamp01(ring.out / 0.058f);
    for (int i = 0; i <= kAround; ++i) {
      const float angle = (1 - 2 * static_cast<float>(i) / kAround) * kPi, x = std::sin(angle), z = std::cos(angle);
      const float deep = 0.1140f + ring.out, wide = ring.out > 0 ? 0.0940f + ring.out : 0.0940f * deep / 0.1140f;
      // The hat sits higher in front. Its soft brim hangs at the sides and waves a little.
      const float sits = 1.7185f + 0.0080f * z * (1 - ring.up / 0.1065f);
      const float waves = 0.0060f * std::cos(2 * angle) + 0.0022f * std::sin(3 * angle + 1);
      rows.back().push_back({x * wide, sits + ring.up + onBrim * onBrim * waves, -0.0110f + z * deep});
    }
  }
  Mesh mesh = skinOver(rows, 60);
  for (std::size_t i = 0; i < mesh.positions.size(); ++i) {
    mesh.uvs[i] = onHeadgear(mesh.positions[i], 1.68f, 1.83f);
    mesh.colors.push_back({255, 255, 255, static_cast<std::uint8_t>(255 * kRings[i / (kAround + 1)].light)});
  }
  keepOnHead("props/hat", mesh, true);
}

void bakeSunglasses() {
  // The glasses are one curved pane for both eyes, with a notch for the nose. Two arms lead to the ears.
  std::vector<std::vector<vec3>> rows;
  for (const float up : {-1.0f, -0.55f, 0.0f, 0.6f, 1.0f}) {
    rows.emplace_back();
    for (int i = 0; i <= 20; ++i) {
      const float angle = (0.5f - static_cast<float>(i) / 20) * 2.05f, side = std::abs(angle) / 1.025f;
      const float notch = up < 0 ? 0.013f * std::exp(-std::pow(side / 0.16f, 2.0f)) : 0.0f;
      const float half = 0.0185f - 0.0085f * std::pow(side, 3.0f), bulge = 0.0030f * (1 - up * up);
      rows.back().push_back({std::sin(angle) * (0.0820f + bulge), 1.6900f + up * half + notch,
                             0.0200f + std::cos(angle) * (0.0890f + bulge)});
    }
  }
  Mesh mesh = skinOver(rows, 80);
  for (const vec3& p : mesh.positions) {  // mirrored glass, with warm colours in the middle and cold ones at the rim
    const vec3 tint = glm::mix(vec3(70, 12, 1), vec3(2, 1, 4), clamp01(std::abs(p.y - 1.692f) * 45 + p.x * p.x * 90));
    mesh.colors.push_back(
        {static_cast<std::uint8_t>(tint.r), static_cast<std::uint8_t>(tint.g), static_cast<std::uint8_t>(tint.b), 255});
  }
  const std::size_t pane = mesh.positions.size();
  for (const float side : {1.0f, -1.0f})
    mesh.addTube({0.0700f * side, 1.6950f, 0.0660f}, {0.0850f * side, 1.7040f, -0.0120f}, 0.0036f, 0.0026f, 5);
  paintAs(mesh, pane, kit::kGrille, {3, 3, 4, 255});
  keepOnHead("props/sunglasses", mesh);
}

// What is worn on the legs.

/// One row of a pad: its height, how far it reaches to the sides and to the front, and its bolster.
struct Ring {
  float height, wide, deep, roll;  // the bolsters across the knee; below 0 there are upright ones
};

/// Lets the part above the knee follow the thigh. If it were stiff, it would stick out of a bent leg.
void bendAtKnee(Mesh& pad, J thigh) {
  constexpr float kKnee = 0.49f, kSoft = 0.09f, kMost = 0.75f;
  for (std::size_t i = 0; i < pad.positions.size(); ++i) {
    const float share = kMost * clamp01((pad.positions[i].y - kKnee) / kSoft);
    engine::Skin& skin = pad.skins[i];
    skin.joint[1] = static_cast<std::uint8_t>(thigh);
    skin.share[1] = static_cast<std::uint8_t>(std::lround(255 * share));
    skin.share[0] = static_cast<std::uint8_t>(255 - skin.share[1]);
  }
}

/// Makes a pad: upright rolls from the foot to the thigh, and three rolls across the knee.
void bakePads(const char* name, float size, float top) {
  const std::vector<Ring> rings = {
      {0.062f, 0.078f, 0.128f, -0.2f}, {0.080f, 0.083f, 0.122f, -1}, {0.130f, 0.085f, 0.108f, -1},
      {0.240f, 0.090f, 0.106f, -1},    {0.370f, 0.095f, 0.110f, -1}, {0.445f, 0.098f, 0.112f, -0.8f},
      {0.452f, 0.098f, 0.111f, 0},     {0.468f, 0.100f, 0.112f, 1},  {0.486f, 0.100f, 0.112f, 0},
      {0.504f, 0.101f, 0.112f, 1},     {0.522f, 0.101f, 0.112f, 0},  {0.540f, 0.101f, 0.112f, 1},
      {0.556f, 0.100f, 0.111f, 0},     {0.563f, 0.100f, 0.110f, -1}, {top - 0.02f, 0.097f, 0.106f, -1},
      {top, 0.090f, 0.096f, -0.3f}};
  constexpr int kRolls = 7, kSteps = 2;
  Mesh both;
  for (const float side : {1.0f, -1.0f}) {
    Mesh pad;
    const float centre = engine::rest(J::shinR).position.x * side;
    std::vector<std::vector<vec3>> rows;
    for (const Ring& ring : rings) {
      rows.emplace_back();
      // Goes from the wearer's right to his left. The outer side reaches further back.
      const float from = side > 0 ? 1.95f : 1.35f, to = side > 0 ? -1.35f : -1.95f;
      for (int i = -1; i <= kRolls * kSteps + 1; ++i) {
        const float t = clamp01(static_cast<float>(i) / (kRolls * kSteps));
        const bool isEdge = i < 0 || i > kRolls * kSteps;  // bends in towards the leg
        const float angle = glm::mix(from, to, t), upright = std::sqrt(std::abs(std::sin(t * kRolls * kPi)));
        const float out = isEdge          ? 0.074f - ring.wide * size
                          : ring.roll < 0 ? -ring.roll * 0.0085f * upright
                                          : ring.roll * 0.011f;
        // Above the knee the sides are cut away. The rest stands off, to leave room for the bent leg.
        const float past = clamp01((std::abs(angle) - 0.7f) / 0.9f), above = std::max(0.0f, ring.height - 0.455f);
        const float room = 0.016f * clamp01((ring.height - 0.43f) / 0.06f) * std::max(0.0f, std::cos(angle));
        rows.back().push_back({centre + std::sin(angle) * (ring.wide * size + out), ring.height - 0.95f * past * above,
                               -0.004f + room + std::cos(angle) * (ring.deep * size + out)});
      }
    }
    pad.append(skinOver(rows, 75));
    for (vec2& uv : pad.uvs) uv = kit::kPads.at(uv.x, uv.y);
    pad.colors.assign(pad.positions.size(), {255, 255, 255, 245});
    // The straps around the calf.
    const std::size_t first = pad.positions.size();
    constexpr float kStraps[][2] = {{0.15f, 0.91f}, {0.30f, 0.98f}, {0.43f, 0.98f}};
    for (const auto& [height, girth] : kStraps) {
      std::vector<std::vector<vec3>> strap;
      for (const float up : {-0.014f, 0.014f}) {
        strap.emplace_back();
        for (int k = 0; k <= 8; ++k) {
          // Each strap runs behind the leg, from one edge of the pad to the other.
          const float t = static_cast<float>(k) / 8, angle = glm::mix(1.80f, 2 * kPi - 1.25f, side > 0 ? 1 - t : t);
          const float tight = std::sin(t * kPi) * 0.005f;
          strap.back().push_back({centre + side * std::sin(angle) * (0.078f + tight) * size * girth, height + up,
                                  -0.006f + std::cos(angle) * (0.089f + tight) * size * girth});
        }
      }
      pad.append(skinOver(strap, 80));
    }
    paintAs(pad, first, kit::kPads, {215, 215, 215, 200});
    rig::tieTo(pad, rig::sided(side, J::shinR, J::shinL));
    bendAtKnee(pad, rig::sided(side, J::thighR, J::thighL));
    both.append(pad);
  }
  keep(name, both);
}

void bakeShoes() {
  Mesh both;
  for (const float side : {1.0f, -1.0f}) {
    const Joint foot = rig::sided(side, J::footR, J::footL);
    const vec3 rest = engine::rest(foot).position;
    const auto at = [&](float x, float y, float z) { return rig::point(foot, vec3(rest.x + x * side, y, z)); };
    const vec3 up = rig::turned(foot, {0, 1, 0});
    Clay clay;
    clay.limb(at(0, 0.050f, -0.078f), at(0.006f, 0.030f, 0.205f),
              {{0.00f, 0.020f, 0.034f},
               {0.03f, 0.033f, 0.050f},
               {0.10f, 0.034f, 0.052f},
               {0.17f, 0.041f, 0.037f},
               {0.23f, 0.043f, 0.027f},
               {0.275f, 0.029f, 0.018f}},
              0.01f, up);
    clay.limb(at(0, 0.05f, -0.018f), at(0, 0.15f, -0.018f), {{0, 0.034f, 0.044f}, {0.072f, 0.036f, 0.044f}}, 0.028f);
    clay.ball(at(0.002f, 0.082f, 0.055f), {0.022f, 0.014f, 0.050f}, 0.02f);  // the tongue
    // The sole is wider than the rest of the shoe.
    clay.limb(at(0, 0.009f, -0.080f), at(0.006f, 0.011f, 0.205f),
              {{0.0f, 0.023f, 0.011f},
               {0.04f, 0.036f, 0.012f},
               {0.13f, 0.036f, 0.011f},
               {0.21f, 0.046f, 0.012f},
               {0.285f, 0.028f, 0.011f}},
              0.002f, up);
    clay.cut(at(0, 0, 0), -up);
    const vec3 middle = at(0, 0.06f, 0.07f);
    Mesh mesh = polygons(clay, middle - vec3(0.1f, 0.09f, 0.18f), middle + vec3(0.1f, 0.11f, 0.18f), 0.0048f, 360);
    shadeCorners(mesh, clay, 0.05f);
    for (const vec3& p : mesh.positions) {
      const vec3 off = p - at(0, 0, 0);
      mesh.uvs.push_back(kit::kShoes.at((off.z + 0.085f) / 0.30f, glm::dot(off, up) / 0.13f));
    }
    both.append(mesh);
  }
  rig::tie(both);
  keep("body/shoes", both);
}

/// Makes the bat. It hangs from the place where the hand holds it: the toe points towards -y, and the face towards +z.
void bakeBat() {
  struct Section {
    float at, half, face, edge,
        spine;  // for each place along the blade: half its width, and how far face, edges and spine are from its middle
  };
  constexpr Section kBlade[] = {
      {-0.8120f, 0.0440f, 0.0070f, -0.0040f, -0.0060f}, {-0.8080f, 0.0505f, 0.0100f, -0.0080f, -0.0110f},
      {-0.7900f, 0.0535f, 0.0110f, -0.0130f, -0.0190f}, {-0.7200f, 0.0540f, 0.0110f, -0.0210f, -0.0360f},
      {-0.6300f, 0.0540f, 0.0115f, -0.0230f, -0.0430f}, {-0.5200f, 0.0540f, 0.0120f, -0.0190f, -0.0400f},
      {-0.4000f, 0.0540f, 0.0130f, -0.0120f, -0.0330f}, {-0.3000f, 0.0535f, 0.0140f, -0.0060f, -0.0270f},
      {-0.2650f, 0.0500f, 0.0145f, -0.0050f, -0.0240f}, {-0.2450f, 0.0340f, 0.0150f, -0.0060f, -0.0200f},
      {-0.2250f, 0.0160f, 0.0150f, -0.0100f, -0.0165f}};
  std::vector<std::vector<vec3>> rows;
  for (const Section& s : kBlade) {
    const float h = s.half, soft = std::min(0.003f, (s.face - s.edge) * 0.3f);
    const auto p = [&](float x, float z) { return vec3(-x, s.at, z); };  // the other way round one would look into it
    // The points go around the blade, beginning in the middle of its back.
    rows.push_back({p(0, s.spine), p(-h * 0.5f, glm::mix(s.edge, s.spine, 0.42f)), p(-h, s.edge), p(-h, s.face - soft),
                    p(-h + soft, s.face), p(0, s.face + 0.001f), p(h - soft, s.face), p(h, s.face - soft), p(h, s.edge),
                    p(h * 0.5f, glm::mix(s.edge, s.spine, 0.42f)), p(0, s.spine)});
  }
  Mesh bat = skinOver(rows, 32);
  // The face has the left half of the texture and the back has the right one. The upper quarter shows the grip.
  for (std::size_t i = 0; i < bat.positions.size(); ++i) {
    const vec3 p = bat.positions[i];
    const bool isBack = i % rows[0].size() < 3 || i % rows[0].size() > 7;
    bat.uvs[i] = {(isBack ? 0.75f : 0.25f) + p.x * 4.3f, (p.y + 0.812f) / 0.60f * 0.75f};
  }
  bat.addQuad(rows[0][2], rows[0][3], rows[0][7], rows[0][8], {0.26f, 0.004f}, {0.28f, 0.008f});  // the toe
  const std::size_t first = bat.positions.size();
  constexpr float kLow = -0.235f, kHigh = 0.105f;
  for (int i = 0; i < 6; ++i) {
    const auto at = [&](int step) { return vec3(0, glm::mix(kLow, kHigh, static_cast<float>(step) / 6), 0); };
    bat.addTube(at(i), at(i + 1), 0.0170f, 0.0170f, 10, i == 5);
  }
  bat.colors.assign(bat.positions.size(), {255, 255, 255, 255});
  for (std::size_t i = first; i < bat.positions.size(); ++i) {
    const vec3 p = bat.positions[i];
    bat.uvs[i] = {0.5f + std::atan2(p.x, p.z) / (2 * kPi) * 0.98f, 0.77f + 0.22f * (p.y - kLow) / (kHigh - kLow)};
  }
  bat.changed();
  keep("bat", bat);

  constexpr int kWide = 128, kHigh2 = 512;
  engine::Texture willow("bat", kWide, kHigh2);
  for (int y = 0; y < kHigh2; ++y)
    for (int x = 0; x < kWide; ++x) {
      const float v = (static_cast<float>(y) + 0.5f) / kHigh2, u = (static_cast<float>(x) + 0.5f) / kWide;
      const float across = (u < 0.5f ? u - 0.25f : u - 0.75f) * 4.3f;  // from -1 to 1 across the blade
      const float grain = bumps({u * 60 + std::sin(v * 7) * 0.8f, v * 2.5f, 0}, 1.0f);
      vec3 color = vec3(0.90f, 0.79f, 0.60f) * (0.86f + 0.16f * grain);
      const auto band = [&](float from, float to) { return v > from && v < to && std::abs(across) < 0.86f; };
      const vec3 red{0.80f, 0.09f, 0.10f}, dark{0.09f, 0.10f, 0.14f};
      if (u < 0.5f) {  // the mark on the face: an arrow in a shield
        if (band(0.545f, 0.660f)) color = dark;
        if (band(0.555f, 0.650f) && std::abs(v - 0.585f - 0.045f * std::abs(across)) < 0.014f) color = red;
        if (band(0.555f, 0.650f) && std::abs(v - 0.617f - 0.045f * std::abs(across)) < 0.007f) color = vec3(0.95f);
        color *= 1 - 0.22f * clamp01(1 - std::hypot(across * 0.9f, (v - 0.22f) * 9)) *
                         bumps({u * 90, v * 300, 1}, 3);  // the marks of balls
      } else if (band(0.20f, 0.66f)) {                    // long stickers on the back
        const float slant = v * 9 + std::abs(across) * 0.8f, stripe = slant - std::floor(slant);
        color = stripe < 0.30f ? red : stripe < 0.40f ? vec3(0.95f) : dark;
      }
      if (v < 0.012f) color *= 0.62f;
      if (v > 0.755f) {  // a rubber grip with chevrons
        const float slant = v * 55 + std::abs(u - 0.5f) * 8, stripe = slant - std::floor(slant);
        color = v > 0.975f
                    ? vec3(0.93f)
                    : glm::mix(vec3(0.78f, 0.10f, 0.11f), vec3(0.42f, 0.05f, 0.06f), stripe < 0.35f ? 1.0f : 0.0f);
      }
      const auto byte = [](float c) { return static_cast<std::uint8_t>(clamp01(c) * 255); };
      willow.setPixel(x, y, {byte(color.r), byte(color.g), byte(color.b), 255});
    }
  keep("bat", willow);
}

}  // namespace

void addGear(Jobs& jobs) {
  jobs.insert(jobs.end(), {bakeHelmet, bakeCap, bakeHat, bakeSunglasses, bakeShoes, bakeBat});
  jobs.push_back([] { bakePads("props/legPads", 1.0f, 0.695f); });
  jobs.push_back([] { bakePads("props/keeperLegPads", 0.95f, 0.610f); });
}
