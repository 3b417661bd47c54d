// Hair and beards: where they grow, how far they stand off the skin, and their strands.
#include <cmath>
#include <mutex>

#include "heads.hpp"

namespace heads {

using clay::bumps;
using engine::clamp01;

namespace {

using clay::kPi;

/// A point of a line around the head: the angle from the front in degrees, and the height there.
struct Height {
  float degrees, height;
};
constexpr Height kHairline[] = {{0, 1.763f},   {22, 1.762f},  {36, 1.753f},  {46, 1.736f}, {56, 1.712f},
                                {64, 1.690f},  {70, 1.668f},  {80, 1.668f},  {86, 1.708f}, {104, 1.714f},
                                {116, 1.690f}, {126, 1.645f}, {140, 1.612f}, {180, 1.604f}};
constexpr Height kBeardline[] = {{0, 1.6415f}, {9, 1.6405f}, {15, 1.6330f}, {24, 1.6270f}, {36, 1.6290f},
                                 {50, 1.640f}, {62, 1.656f}, {72, 1.676f},  {80, 1.676f},  {86, 1.56f}};

template <std::size_t N>
float heightOf(const Height (&line)[N], vec3 p) {
  const float degrees = glm::degrees(std::atan2(std::abs(p.x), p.z + 0.01f));
  std::size_t i = 1;
  while (i + 1 < N && line[i].degrees < degrees) ++i;
  return glm::mix(line[i - 1].height, line[i].height,
                  clamp01((degrees - line[i - 1].degrees) / (line[i].degrees - line[i - 1].degrees)));
}

/// How far the hair stands off.
float thickness(vec3 p, Hair style) {
  const float up = glm::smoothstep(1.715f, 1.775f, p.y) * glm::mix(0.55f, 1.0f, clamp01((p.z + 0.09f) / 0.09f)),
              front = clamp01((p.z + 0.02f) / 0.09f);
  const float strands = bumps(p * vec3(1, 0.4f, 0.35f), 0.0065f);
  switch (style) {
    case Hair::bald:
    case Hair::shaved:
      return 0;
    case Hair::receding:
    case Hair::crop:
      return 0.0022f + 0.0030f * up;
    case Hair::sides:
      return 0.0025f + up * (0.0060f + 0.0050f * front + 0.0050f * strands);
    case Hair::parting: {
      const float parting = std::exp(-std::pow((p.x - 0.036f) / 0.0040f, 2.0f)) * clamp01(p.z * 20 + 1);
      return 0.0040f + up * (0.0095f + 0.0050f * strands - 0.0090f * parting - 0.0030f * clamp01(p.x * 20));
    }
    case Hair::quiff:
      return 0.0025f + up * (0.0060f + 0.0150f * front * front + 0.0060f * strands);
    case Hair::curls:
      return 0.0050f + up * 0.0060f + 0.0090f * bumps(p, 0.0095f, 3);
    case Hair::waves:
      return 0.0070f + up * 0.0060f + 0.0050f * bumps(p, 0.018f, 5) + 0.0040f * strands;
    case Hair::mane:
      return 0.0100f + up * 0.0030f + 0.0070f * bumps(p * vec3(1, 0.25f, 1), 0.011f, 5);
    case Hair::bun:
      return 0.0035f + up * 0.0030f + 0.0025f * strands;
    case Hair::mohawk:
      return 0.0080f + up * (0.0140f + 0.0090f * strands);
    case Hair::afro:
      return 0.0170f + up * 0.0170f + 0.0070f * bumps(p, 0.011f, 3);
    case Hair::braids:
      return 0.0060f;
    case Hair::locks:
      return 0.0070f + 0.0060f * bumps(p, 0.011f, 3);
    case Hair::patka:
      return 0.0050f;
  }
  return 0;
}

/// Adds hair that hangs down from the head or is tied up on it.
void addLoose(Clay& hair, Hair style) {
  if (style == Hair::bun) hair.ball({0, 1.795f, -0.108f}, {0.029f, 0.028f, 0.029f}, 0.008f);
  if (style == Hair::patka) hair.ball({0, 1.826f, 0.030f}, {0.033f, 0.030f, 0.034f}, 0.010f);
  if (style != Hair::mane && style != Hair::locks) return;
  const bool isMane = style == Hair::mane;
  const int count = isMane ? 15 : 13;
  for (int i = 0; i < count; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(count - 1) * 2 - 1;
    const float angle = kPi + t * 1.62f, uneven = bumps(vec3(t, 0, 0), 0.1f, 7);
    const auto at = [&](float out, float y) {
      return vec3(std::sin(angle) * 0.076f * out, y, std::cos(angle) * 0.094f * out - 0.012f);
    };
    const float low = 1.566f + 0.036f * uneven + 0.030f * t * t;
    hair.stick(at(0.98f, 1.745f), at(isMane ? 1.04f : 1.20f, low), isMane ? 0.017f : 0.011f, isMane ? 0.0065f : 0.0085f,
               isMane ? 0.010f : 0.002f);
  }
}

// Places in the texture. It shows strands of hair, strands of a beard, and cloth, one above the other.
vec2 onStrands(vec3 p, float low, float high) {
  // The strands run down from the top of the head. Both halves show the same picture.
  const float round = std::abs(std::atan2(p.x, p.z + 0.03f)) / kPi;
  return {glm::mix(0.05f, 0.95f, round), glm::mix(low, high, clamp01(glm::distance(p, {0, 1.83f, -0.045f}) / 0.30f))};
}
constexpr float kBeardFrom = 0.60f, kClothFrom = 0.82f;
constexpr vec2 kCloth{0.5f, 0.91f};

/// The part of a shape that stands off the skin.
Mesh offTheSkin(const Clay& covered, vec3 min, vec3 max, int triangles) {
  const auto standsOff = [&](vec3 p) { return sculpture()(p) - covered(p) > 0.0007f; };
  Mesh mesh =
      clay::polygons(covered, min, max, 0.0036f, triangles, [&](vec3 p) { return standsOff(p) ? 1.0f : 0.02f; });
  clay::keepOnly(mesh, standsOff);
  clay::shadeCorners(mesh, covered, 0.04f);
  return mesh;
}

Clay grownBy(const std::function<float(vec3)>& by) {
  Clay covered;
  covered.add([=](vec3 p) {
    const float skin = sculpture()(p);
    return skin > 0.06f || skin < -0.01f ? skin : skin - by(p);
  });
  return covered;
}

Clay headHair(Hair style) {
  const float steep = style == Hair::afro || style == Hair::mohawk || style == Hair::braids ? 1.7f : 0.9f;
  Clay hair = grownBy([=](vec3 p) { return std::min(thickness(p, style), std::max(0.0f, scalp(p, style)) * steep); });
  addLoose(hair, style);
  return hair;
}

Mesh headHairMesh(Hair style) {
  if (style == Hair::bald || style == Hair::shaved) return Mesh();
  const bool isRich = style == Hair::locks || style == Hair::braids || style == Hair::mane;
  Mesh mesh = offTheSkin(headHair(style), {-0.135f, 1.545f, -0.165f}, {0.135f, 1.875f, 0.145f}, isRich ? 1700 : 1100);
  for (const vec3& p : mesh.positions)
    mesh.uvs.push_back(style == Hair::patka ? kCloth : onStrands(p, 0.04f, kBeardFrom - 0.04f));
  return mesh;
}

Mesh beardMesh(Beard kind) {
  if (kind != Beard::full && kind != Beard::long_) return Mesh();
  Clay beard = grownBy([=](vec3 p) {
    return std::min(0.0040f + 0.0030f * bumps(p, 0.006f, 9), std::max(0.0f, beardArea(p, kind)) * 0.6f);
  });
  if (kind == Beard::long_) beard.ball({0, 1.566f, 0.072f}, {0.034f, 0.036f, 0.028f}, 0.016f);
  Mesh mesh = offTheSkin(beard, {-0.10f, 1.505f, -0.03f}, {0.10f, 1.70f, 0.145f}, 520);
  for (const vec3& p : mesh.positions) mesh.uvs.push_back(onStrands(p, kBeardFrom + 0.03f, kClothFrom - 0.03f));
  rig::tie(mesh, faceShares);  // the beard moves with the skin below it
  return mesh;
}

/// A band around the forehead, on top of the hair. It lies lower at the back.
Mesh bandMesh(Hair style) {
  constexpr std::uint32_t kAround = 28;
  const Clay hair = headHair(style);
  const float off = style == Hair::curls || style == Hair::afro ? 0.0095f : 0.0060f;
  Mesh band;
  for (std::uint32_t i = 0; i < kAround; ++i) {
    const float angle = 2 * kPi * static_cast<float>(i) / kAround;
    const vec3 out{std::sin(angle), 0, std::cos(angle)};
    for (const float up : {-0.011f, 0.011f}) {
      vec3 p = vec3(0, 1.744f + 0.012f * out.z + up, -0.012f) + out * 0.16f;
      for (int step = 0; step < 12; ++step) p -= out * (hair(p) - off) * 0.6f;
      band.positions.push_back(p);
    }
    const std::uint32_t a = 2 * i, b = 2 * ((i + 1) % kAround);
    band.triangles.insert(band.triangles.end(), {a, b, a + 1, a + 1, b, b + 1});
  }
  band.calculateNormals(80);
  band.uvs.assign(band.positions.size(), kCloth);
  band.colors.assign(band.positions.size(), {255, 255, 255, 255});
  return band;
}

/// Makes each style only once, because many men share it. The first job that needs it makes it.
template <class Style>
const Mesh& once(Style style, Mesh (*make)(Style)) {
  static std::array<std::pair<std::once_flag, Mesh>, 32> all;
  auto& entry = all.at(static_cast<std::size_t>(style));
  std::call_once(entry.first, [&] { entry.second = make(style); });
  return entry.second;
}

}  // namespace

float scalp(vec3 p, Hair style) {
  const float lower = style == Hair::waves && p.z < -0.03f ? 0.02f : 0.0f;
  const float all = (p.y - heightOf(kHairline, p) + lower) * 0.8f;
  switch (style) {
    case Hair::receding:
      return std::min({all, 1.748f - 0.30f * p.z - p.y, 0.040f - p.z});
    case Hair::mohawk:
      return std::min(all, 0.030f - std::abs(p.x));
    case Hair::braids:  // rows from the forehead to the neck
      return std::min(all, 0.0020f + 0.0036f * std::cos(std::asin(p.x / glm::distance(p, {0, 1.70f, -0.01f})) * 20));
    case Hair::patka:  // comes down over the forehead
      return p.y - std::min(heightOf(kHairline, p), 1.740f) -
             (p.z > -0.02f ? std::max(0.0f, 1.712f - heightOf(kHairline, p)) : 0.0f);
    default:
      return all;
  }
}

float beardArea(vec3 p, Beard kind) {
  if (kind == Beard::shaven) return -1;
  const float side = std::abs(p.x);
  const float lips = (glm::length(vec2(p.x / 0.0245f, (p.y - kMouth + 0.0005f) / 0.0098f)) - 1) * 0.01f;
  const float all =
      std::min({heightOf(kBeardline, p) - p.y, lips, p.z + 0.006f, p.y - 1.545f + 0.35f * std::min(0.0f, p.z - 0.05f)});
  const float moustache = std::min(0.0300f - side, p.y - kMouth + 0.0030f),
              chin = std::min(0.0270f - side, kMouth + 0.0060f - p.y);
  if (kind == Beard::moustache) return std::min({all, moustache, p.y - kMouth});
  if (kind == Beard::goatee) return std::min(all, std::max(moustache, chin));
  return all;
}

Mesh hairMesh(const Man& man) {
  Mesh mesh = once(man.hair, headHairMesh);
  if (man.mark == Mark::band) mesh.append(bandMesh(man.hair));
  rig::tie(mesh, [](vec3 p) { return rig::shares(onFigure(p)); });  // hair on the neck does not turn with the head
  mesh.append(once(man.beard, beardMesh));
  return mesh;
}

vec3 headColor(const Man& man) { return man.mark == Mark::dyed ? vec3(0.62f, 0.46f, 0.26f) : man.hairColor; }

engine::Texture paintHair(const Man& man) {
  constexpr int kSize = 128;
  engine::Texture picture(man.name, kSize, kSize);
  const bool isCurly = man.hair == Hair::curls || man.hair == Hair::crop || man.hair >= Hair::afro;
  const vec3 cloth = man.hair == Hair::patka ? vec3(0.08f, 0.12f, 0.27f) : vec3(0.90f);
  for (int y = 0; y < kSize; ++y)
    for (int x = 0; x < kSize; ++x) {
      const float v = static_cast<float>(y) / kSize;
      const vec3 at(static_cast<float>(x), static_cast<float>(y) * (isCurly || v > kBeardFrom ? 1.0f : 0.10f), 0);
      const float strand = 0.6f * clay::bumps(at, 1.7f) + 0.4f * clay::bumps(at, 5.0f, 1);
      const vec3 hair = (v < kBeardFrom ? headColor(man) : man.hairColor) * (0.55f + 0.85f * strand) + 0.05f * strand;
      const vec3 color = v < kClothFrom ? hair : cloth;
      const auto byte = [](float c) { return static_cast<std::uint8_t>(clamp01(c) * 255 + 0.5f); };
      picture.setPixel(x, y, {byte(color.r), byte(color.g), byte(color.b), 0});
    }
  return picture;
}

}  // namespace heads
