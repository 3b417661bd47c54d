// Hair and beards: where they grow, how far they stand off, and their strands.
#include <cmath>
#include <numbers>

#include "heads.hpp"

namespace heads {

using clay::bumps;
using engine::clamp01;

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

/// A line round the head: degrees from the front, and its height there.
struct Mark {
  float degrees, height;
};
constexpr Mark kHairline[] = {{0, 1.763f},   {22, 1.762f},  {36, 1.753f},  {46, 1.736f}, {56, 1.712f},
                              {64, 1.690f},  {70, 1.668f},  {80, 1.668f},  {86, 1.708f}, {104, 1.714f},
                              {116, 1.690f}, {126, 1.645f}, {140, 1.612f}, {180, 1.604f}};
constexpr Mark kBeardline[] = {{0, 1.6415f}, {9, 1.6405f}, {15, 1.6330f}, {24, 1.6270f}, {36, 1.6290f},
                               {50, 1.640f}, {62, 1.656f}, {72, 1.676f},  {80, 1.676f},  {86, 1.56f}};

template <std::size_t N>
float heightOf(const Mark (&line)[N], vec3 p) {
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
    case Hair::shaved:
      return 0;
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
  }
  return 0;
}

}  // namespace

float scalp(vec3 p, Hair style) {
  const float lower = style == Hair::waves && p.z < -0.03f ? 0.02f : 0.0f;
  return (p.y - heightOf(kHairline, p) + lower) * 0.8f;
}

float beardArea(vec3 p, Beard kind) {
  if (kind == Beard::shaven) return -1;
  const float side = std::abs(p.x);
  const float lips = (glm::length(vec2(p.x / 0.0245f, (p.y - kMouth + 0.0005f) / 0.0098f)) - 1) * 0.01f;
  const float all =
      std::min({heightOf(kBeardline, p) - p.y, lips, p.z + 0.006f, p.y - 1.545f + 0.35f * std::min(0.0f, p.z - 0.05f)});
  const float moustache = std::min(0.0300f - side, p.y - 1.6150f), chin = std::min(0.0270f - side, 1.6240f - p.y);
  if (kind == Beard::moustache) return std::min({all, moustache, p.y - 1.6180f});
  if (kind == Beard::goatee) return std::min(all, std::max(moustache, chin));
  return all;
}

Mesh hairMesh(Hair hair, Beard beard) {
  const bool hasBeard = beard == Beard::full;
  if (hair == Hair::shaved && !hasBeard) return Mesh();
  const auto grown = [=](vec3 p) {
    float grows = std::min(thickness(p, hair), std::max(0.0f, scalp(p, hair)) * 0.9f);
    if (hasBeard)
      grows = std::max(grows,
                       std::min(0.0050f + 0.0035f * bumps(p, 0.006f, 9), std::max(0.0f, beardArea(p, beard)) * 0.6f));
    return grows;
  };
  Clay covered;
  covered.add([=](vec3 p) {
    const float skin = sculpture()(p);
    return skin > 0.04f || skin < -0.01f ? skin : skin - grown(p);
  });
  constexpr float kLeast = 0.0007f;
  Mesh mesh = clay::polygons(covered, {-0.115f, 1.535f, -0.150f}, {0.115f, 1.865f, 0.145f}, 0.0040f, 1100,
                             [&](vec3 p) { return grown(p) > kLeast ? 1.0f : 0.02f; });
  clay::keepOnly(mesh, [&](vec3 middle) { return grown(middle) > kLeast; });
  clay::shadeCorners(mesh, covered, 0.04f);
  // Strands run from the crown; both halves show the same picture.
  for (const vec3& p : mesh.positions) {
    const vec3 off = p - vec3(0, 1.76f, -0.03f);
    mesh.uvs.emplace_back(std::abs(std::atan2(off.x, off.z)) / kPi,
                          clamp01(glm::distance(p, {0, 1.83f, -0.045f}) / 0.24f));
  }
  return mesh;
}

engine::Texture paintHair(const Man& man) {
  constexpr int kSize = 96;
  engine::Texture picture(man.name, kSize, kSize);
  const bool isCurly = man.hair == Hair::curls || man.hair == Hair::crop || man.hair == Hair::shaved;
  for (int y = 0; y < kSize; ++y)
    for (int x = 0; x < kSize; ++x) {
      const vec3 at(static_cast<float>(x), static_cast<float>(y) * (isCurly ? 1.0f : 0.08f), 0);
      const float strand = 0.6f * clay::bumps(at, 1.7f) + 0.4f * clay::bumps(at, 5.0f, 1);
      const vec3 color = man.hairColor * (0.55f + 0.95f * strand) + 0.03f * strand;
      const auto byte = [](float v) { return static_cast<std::uint8_t>(clamp01(v) * 255 + 0.5f); };
      picture.setPixel(x, y, {byte(color.r), byte(color.g), byte(color.b), 0});
    }
  return picture;
}

}  // namespace heads
