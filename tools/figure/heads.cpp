// Heads: one skull of clay, pulled into many faces by a table of features; hair and beards on top; painted skin.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/random.hpp"
#include "figure.hpp"
#include "rig.hpp"

using namespace clay;
using engine::clamp01;
using engine::Random;
using engine::Texture;
using J = Joint;

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

enum class Hair { shaved, crop, short_, sideParting, quiff, curls, long_ };
enum class Beard { none, stubble, goatee, moustache, full };

struct Person {
  std::string name;
  Hair hair;
  Beard beard;
  vec3 hairColor;
  float age;  // 0 to 1
};

const vec3 kBlack{0.055f, 0.048f, 0.045f}, kDark{0.13f, 0.09f, 0.065f}, kBrown{0.30f, 0.20f, 0.12f};
const vec3 kSandy{0.55f, 0.41f, 0.25f}, kBlond{0.72f, 0.58f, 0.36f}, kGinger{0.52f, 0.24f, 0.10f};

/// Differences between one man's face and another's, in metres and shares.
struct Features {
  float width, jaw, chin, noseLong, noseWide, noseBridge, brow, lips, cheeks, eyes, ears;
};
Features featuresOf(Random& random) {
  const auto between = [&](float a, float b) { return (random.range(a, b) + random.range(a, b)) / 2; };
  return {between(0.94f, 1.06f), between(0.86f, 1.14f),     between(-0.006f, 0.007f), between(-0.005f, 0.006f),
          between(0.82f, 1.35f), between(-0.004f, 0.005f),  between(0.7f, 1.35f),     between(0.75f, 1.35f),
          between(0.7f, 1.3f),   between(-0.0018f, 0.002f), between(0.85f, 1.2f)};
}

constexpr float kEyeHeight = 1.684f;

Clay headClay(const Features& f) {
  const float w = f.width, eye = 0.0315f + f.eyes;
  Clay head;
  head.ball({0, 1.716f, -0.012f}, {0.0755f * w, 0.084f, 0.0965f});
  head.limb({0, 1.74f, 0}, {0, 1, 0},
            {{0.00f, 0.068f * w, 0.080f, 0.006f},
             {0.05f, 0.0665f * w, 0.078f, 0.012f},
             {0.09f, 0.0625f * w, 0.070f, 0.019f},
             {0.125f, 0.0545f * w * f.jaw, 0.055f, 0.031f},
             {0.152f + f.chin, 0.036f * w * f.jaw, 0.034f, 0.050f},
             {0.163f + f.chin, 0.022f * w * f.jaw, 0.022f, 0.056f}},
            0.022f);
  // Neck, with the surface that the neck's own mesh has.
  const Clay neck = nakedNeck();
  head.add([neck](vec3 p) { return neck(p); }, 0.02f);
  head.bothSides([&](Clay& c, float side) {
    c.ball({0.047f * side * w, 1.660f, 0.058f}, vec3(0.021f, 0.015f, 0.022f) * (0.75f + 0.25f * f.cheeks), 0.022f);
    c.carve({eye * side, kEyeHeight + 0.001f, 0.1045f}, {0.0195f, 0.0115f, 0.0165f}, 0.012f);
    c.ball({eye * side, kEyeHeight, 0.0745f}, vec3(0.0138f), 0.002f);
    // Lids, above and below.
    c.stick({(eye - 0.013f) * side, kEyeHeight + 0.0035f, 0.0835f},
            {(eye + 0.014f) * side, kEyeHeight + 0.0045f, 0.0795f}, 0.0050f, 0.0046f, 0.004f);
    c.stick({eye * side, kEyeHeight + 0.0068f, 0.0865f}, {(eye + 0.012f) * side, kEyeHeight + 0.0062f, 0.0825f},
            0.0044f, 0.0040f, 0.005f);
    c.stick({(eye - 0.011f) * side, kEyeHeight - 0.0070f, 0.0835f},
            {(eye + 0.012f) * side, kEyeHeight - 0.0062f, 0.0800f}, 0.0042f, 0.0040f, 0.005f);
    c.stick({0.012f * side, kEyeHeight + 0.0155f, 0.0925f}, {0.046f * side, kEyeHeight + 0.0195f, 0.0790f},
            0.0062f * f.brow, 0.0045f * f.brow, 0.012f);
    // Ears: a shell with a hollow.
    const vec3 ear{0.0765f * side * w, 1.674f, -0.006f};
    c.ball(ear, vec3(0.0085f, 0.030f, 0.0175f) * f.ears, 0.007f);
    c.carve(ear + vec3(0.0085f * side, 0.004f, 0.003f), {0.0055f, 0.018f, 0.0095f}, 0.004f);
  });
  const float tip = 1.6485f - f.noseLong;
  head.stick({0, kEyeHeight + 0.012f, 0.0890f}, {0, kEyeHeight - 0.010f, 0.0985f + f.noseBridge}, 0.0075f, 0.0078f,
             0.012f);
  head.stick({0, kEyeHeight - 0.010f, 0.0985f + f.noseBridge}, {0, tip, 0.1115f}, 0.0078f,
             0.0108f * (0.7f + 0.3f * f.noseWide), 0.008f);
  head.bothSides([&](Clay& c, float side) {
    c.ball({0.0105f * side * f.noseWide, tip - 0.0015f, 0.1015f}, vec3(0.0080f * f.noseWide, 0.0072f, 0.0095f), 0.005f);
    c.carve({0.0062f * side * f.noseWide, tip - 0.0105f, 0.1040f}, {0.0036f, 0.0042f, 0.0050f}, 0.002f);
  });
  const float mouth = 1.6185f - f.noseLong * 0.4f;
  head.ball({0, mouth, 0.0835f}, {0.030f, 0.017f, 0.017f}, 0.016f);
  head.ball({0, mouth + 0.0050f, 0.0955f}, {0.0230f, 0.0050f * f.lips, 0.0085f}, 0.005f);
  head.ball({0, mouth - 0.0052f, 0.0945f}, {0.0205f, 0.0062f * f.lips, 0.0088f}, 0.005f);
  head.carve({0, mouth - 0.0002f, 0.1060f}, {0.0255f, 0.0013f, 0.0090f}, 0.002f);
  head.carve({0, mouth - 0.0175f, 0.1030f}, {0.018f, 0.0050f, 0.0070f}, 0.008f);
  head.ball({0, 1.5845f - f.chin, 0.0800f}, vec3(0.0185f * f.jaw, 0.0145f, 0.0150f), 0.018f);
  return head;
}

/// Round the head and up it; the face has more room than the back.
vec2 onSkin(vec3 p) {
  const float angle = std::atan2(p.x, p.z + 0.01f) / kPi;  // -1 to 1
  const float spread = std::copysign(std::pow(std::abs(angle), 0.78f), angle);
  return {0.5f - spread * 0.5f, std::clamp((p.y - 1.485f) / 0.325f, 0.004f, 0.996f)};
}
/// The other way: a direction from the middle of the head, and a height.
std::pair<vec3, float> fromSkin(vec2 uv) {
  const float spread = (0.5f - uv.x) * 2;
  const float angle = std::copysign(std::pow(std::abs(spread), 1 / 0.78f), spread) * kPi;
  return {{std::sin(angle), 0, std::cos(angle)}, 1.485f + uv.y * 0.325f};
}

/// Smooth random bumps.
float bumps(vec3 p, float size, unsigned seed) {
  const auto at = [&](int x, int y, int z) {
    unsigned h = static_cast<unsigned>(x) * 374761393u + static_cast<unsigned>(y) * 668265263u +
                 static_cast<unsigned>(z) * 2147483647u + seed * 144665u;
    h = (h ^ (h >> 13)) * 1274126177u;
    return static_cast<float>((h ^ (h >> 16)) & 0xffff) / 65535.0f;
  };
  const vec3 cell = p / size, low = glm::floor(cell);
  const vec3 t = glm::smoothstep(vec3(0), vec3(1), cell - low);
  const glm::ivec3 i(low);
  float sum = 0;
  for (int k = 0; k < 8; ++k) {
    const int x = k & 1, y = k >> 1 & 1, z = k >> 2;
    sum += at(i.x + x, i.y + y, i.z + z) * (x ? t.x : 1 - t.x) * (y ? t.y : 1 - t.y) * (z ? t.z : 1 - t.z);
  }
  return sum;
}

/// Above 0 where hair grows on the head: behind the hairline, above the neck, round the ears.
float scalp(vec3 p, Hair style) {
  const float front = 1.752f - 0.35f * std::max(0.0f, std::abs(p.x) - 0.040f) -
                      (style == Hair::sideParting ? 0.06f * (p.x + 0.03f) : 0.0f);
  const float line =
      p.z > 0.045f ? front : glm::mix(style == Hair::long_ ? 1.585f : 1.640f, front, clamp01((p.z + 0.012f) / 0.057f));
  const float ear = glm::length(vec2((p.y - 1.672f) / 0.036f, (p.z + 0.004f) / 0.024f)) - 1;
  const float side = std::abs(p.x) > 0.05f ? ear * 0.03f : 0.05f;
  return std::min(p.y - line, side);
}

/// Above 0 where a beard grows, by its kind.
float beardArea(vec3 p, Beard kind) {
  if (kind == Beard::none) return -1;
  const float mouth = glm::length(vec2(p.x / 0.026f, (p.y - 1.6185f) / 0.0085f)) - 1;
  const float lip = std::min(0.0335f - std::abs(p.x), 0.0065f - std::abs(p.y - 1.6325f)) * (p.z > 0.05f ? 1 : -1);
  const float chin = std::min(0.030f - std::abs(p.x), 1.606f - p.y);
  const float cheek = std::min(1.640f - 0.28f * (0.07f - std::abs(p.x)) - p.y, p.z + 0.004f);
  if (kind == Beard::moustache) return lip;
  if (kind == Beard::goatee) return std::min(std::max(lip, chin), mouth * 0.01f);
  return std::min({std::max(lip, cheek), mouth * 0.012f, p.y - 1.545f + 0.2f * std::max(0.0f, p.z)});
}

void paintFace(const Person& man, const Clay& head, const Features& f, unsigned seed) {
  constexpr int kSize = 384;
  Texture skin(man.name, kSize, kSize);
  auto& pixels = skin.edit();
  const float eye = 0.0315f + f.eyes;
  const float mouth = 1.6185f - f.noseLong * 0.4f;
  for (int y = 0; y < kSize; ++y)
    for (int x = 0; x < kSize; ++x) {
      const vec2 uv = (vec2(x, y) + 0.5f) / static_cast<float>(kSize);
      const auto [way, height] = fromSkin(uv);
      // From outside to the skin.
      vec3 p = vec3(0, height, -0.01f) + way * 0.14f;
      for (int i = 0; i < 14; ++i) {
        const float distance = head(p);
        if (distance < 0.0005f) break;
        p -= way * distance * 0.85f;
      }
      const float side = std::abs(p.x);
      const bool isFront = p.z > 0.03f;
      const auto near = [&](vec3 at, vec3 size) {
        return clamp01(1.4f - glm::length((vec3(side, p.y, p.z) - at) / size));
      };
      // Skin: blood under cheeks, nose and ears, shade of the beard, fine spots, lines of age.
      vec3 color = vec3(1) - 0.07f * bumps(p, 0.004f, seed) - 0.08f * bumps(p, 0.02f, seed + 1);
      color *= glm::mix(vec3(1), vec3(1.03f, 0.87f, 0.85f), near({0.04f, 1.655f, 0.07f}, vec3(0.028f)) * 0.8f);
      color *= glm::mix(vec3(1), vec3(1.02f, 0.86f, 0.83f), near({0, 1.65f, 0.11f}, vec3(0.016f)) * 0.7f);
      color *= glm::mix(vec3(1), vec3(0.83f, 0.76f, 0.76f),
                        near({eye, kEyeHeight - 0.001f, 0.085f}, {0.021f, 0.012f, 0.03f}) * 0.6f);
      if (isFront && p.y > 1.715f && p.y < 1.75f)
        color *= 1 - 0.10f * man.age * clamp01(std::sin(p.y * 900) * 2 - 1) * clamp01((0.045f - side) * 40);
      float own = 0;  // share of its own colour, which the tone of the skin does not touch
      const auto paint = [&](vec3 with, float share) {
        share = clamp01(share);
        color = glm::mix(color, with, share);
        own = std::max(own, share);
      };
      if (isFront) {
        const float lips = 1 - glm::length(vec2(p.x / 0.0245f, (p.y - mouth) / (p.y > mouth ? 0.0085f : 0.0100f) /
                                                                   (0.8f + 0.2f * f.lips)));
        color *= glm::mix(vec3(1), vec3(0.90f, 0.66f, 0.66f), clamp01(lips * 5) * 0.75f);
        color *= 1 - 0.55f * clamp01(1.3f - std::abs(p.y - mouth) / 0.0013f) * clamp01((0.0245f - side) * 300);
      }
      const float stubble = clamp01(beardArea(p, man.beard == Beard::none ? Beard::full : man.beard) * 130);
      const float grain = 0.65f + 0.5f * bumps(p, 0.0016f, seed + 3);
      const float thick = man.beard == Beard::none ? 0.10f : man.beard == Beard::stubble ? 0.50f : 0.90f;
      paint(man.hairColor * 1.1f, stubble * thick * grain);
      paint(man.hairColor * (0.85f + 0.4f * bumps(p, 0.002f, seed + 4)),
            clamp01(scalp(p, man.hair) * 160) * (man.hair == Hair::shaved ? 0.62f : 0.95f));

      if (isFront) {
        // Brows in strokes, thinner outwards.
        const float along = (side - 0.0125f) / 0.035f;
        const float arch = kEyeHeight + 0.0185f + 0.0055f * std::sin(clamp01(along) * 2.4f) - 0.002f * along;
        const float brow =
            clamp01((0.0042f * (1.15f - 0.6f * along) * (0.8f + 0.2f * f.brow) - std::abs(p.y - arch)) * 900) *
            clamp01(along * 9) * clamp01((1 - along) * 7);
        paint(man.hairColor * 0.8f, brow * (0.62f + 0.4f * bumps(p * vec3(1, 0.4f, 1), 0.0014f, seed + 5)));

        // Eyes: white, iris, pupil, a point of light, and the dark line of the lashes.
        const vec2 off{side - eye, p.y - kEyeHeight + 0.0003f};
        const float open = 1 - glm::length(vec2(off.x / 0.0138f, off.y / 0.0058f));
        if (open > -0.35f) {
          paint(vec3(0.80f, 0.78f, 0.76f) * (0.7f + 0.3f * clamp01(open * 3)), open * 9);
          const float r = glm::length(off) / 0.0058f;
          const vec3 iris = man.hairColor.r > 0.25f ? vec3(0.22f, 0.34f, 0.42f) : vec3(0.16f, 0.085f, 0.045f);
          paint(iris * (0.7f + 0.5f * r), clamp01((1 - r) * 7) * clamp01(open * 12));
          paint(vec3(0.012f), clamp01((0.45f - r) * 9));
          paint(vec3(1), clamp01(1.5f - glm::length(vec2(p.x, p.y) -
                                                    vec2(std::copysign(eye, p.x) - 0.0016f, kEyeHeight + 0.0019f)) /
                                            0.0009f));
          const float lash = clamp01(1.2f - std::abs(open) / 0.13f) * (off.y > 0 ? 0.95f : 0.4f);
          paint(vec3(0.04f, 0.03f, 0.03f), lash);
        }
      }
      const auto byte = [](float v) { return static_cast<std::uint8_t>(clamp01(v) * 255 + 0.5f); };
      // Dark paint is dark for the eye, so it is stored as the screen shows it.
      pixels[static_cast<std::size_t>(y * kSize + x)] = {byte(color.r), byte(color.g), byte(color.b), byte(1 - own)};
    }
  keep("faces/" + man.name + "/face", skin);
}

Mesh hairMesh(const Person& man, const Clay& head, unsigned seed) {
  const auto thickness = [&](vec3 p) {
    const float up = clamp01((p.y - 1.70f) / 0.09f), back = clamp01(0.5f - p.z * 6);
    switch (man.hair) {
      case Hair::shaved:
        return -0.01f;
      case Hair::crop:
        return 0.0045f + 0.003f * up;
      case Hair::short_:
        return 0.008f + 0.008f * up + 0.003f * bumps(p, 0.010f, seed);
      case Hair::sideParting: {
        const float parting = std::exp(-std::pow((p.x - 0.034f) / 0.0045f, 2.0f)) * clamp01(p.z * 20 + 1);
        return 0.008f + 0.014f * up - 0.009f * parting * up + 0.003f * std::sin(p.x * 260 + p.z * 90);
      }
      case Hair::quiff:
        return 0.006f + up * (0.012f + 0.020f * clamp01(p.z * 14)) + 0.003f * std::sin(p.x * 330 + p.y * 80);
      case Hair::curls:
        return 0.012f + 0.008f * up + 0.011f * bumps(p, 0.011f, seed) - 0.003f;
      case Hair::long_:
        return 0.012f + 0.008f * up + 0.010f * back + 0.0025f * std::sin(std::atan2(p.x, p.z) * 26);
    }
    return 0.0f;
  };
  Clay hair;
  hair.add([&](vec3 p) {
    const float skin = head(p);
    const float grows = std::min(scalp(p, man.hair) * 0.45f, 0.012f) + 0.001f;
    float cover = skin - std::min(thickness(p), grows * 1.6f);
    if (man.beard == Beard::full)
      cover = std::min(cover,
                       skin - std::min(0.0065f + 0.004f * bumps(p, 0.005f, seed + 9), beardArea(p, man.beard) * 0.6f));
    // Only the shell that stands off the skin.
    return std::max(cover, -(skin + 0.004f));
  });
  Mesh mesh = polygons(hair, {-0.115f, 1.53f, -0.155f}, {0.115f, 1.86f, 0.135f}, 0.005f, 900);
  // The inside of the shell is never seen.
  std::vector<std::uint32_t> outside;
  for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    const vec3 middle = (mesh.positions[mesh.triangles[i]] + mesh.positions[mesh.triangles[i + 1]] +
                         mesh.positions[mesh.triangles[i + 2]]) /
                        3.0f;
    if (head(middle) > -0.0015f)
      outside.insert(outside.end(), {mesh.triangles[i], mesh.triangles[i + 1], mesh.triangles[i + 2]});
  }
  mesh.triangles = outside;
  mesh.colors.resize(mesh.positions.size(), {255, 255, 255, 255});
  for (std::size_t i = 0; i < mesh.positions.size(); ++i) {
    const auto shade = static_cast<std::uint8_t>(150 + 105 * bumps(mesh.positions[i], 0.012f, seed + 2));
    mesh.colors[i] = {shade, shade, shade, static_cast<std::uint8_t>(mesh.positions[i].y < 1.66f ? 150 : 235)};
    mesh.uvs.emplace_back(0.5f);
  }
  return mesh;
}

void bakeHead(const Person& man, unsigned seed) {
  Random random(seed * 7919 + 13);
  const Features features = featuresOf(random);
  const Clay head = headClay(features);
  Mesh face = polygons(head, {-0.10f, 1.492f, -0.125f}, {0.10f, 1.815f, 0.135f}, 0.004f, 2200);
  shadeCorners(face, head, 0.03f);
  unwrap(
      face, [](vec3 p, vec3) { return p.z < -0.01f && std::abs(p.x) < 0.03f ? (p.x < 0 ? 1 : 2) : 0; },
      [](int half, vec3 p) {
        if (half == 1) p.x = std::min(p.x, -0.00002f);  // the seam runs down the back
        if (half == 2) p.x = std::max(p.x, 0.00002f);
        return onSkin(p);
      });
  rig::tie(face);
  keep("faces/" + man.name + "/face", face);

  Mesh hair = hairMesh(man, head, seed);
  rig::tieTo(hair, J::head);
  keep("faces/" + man.name + "/hair", hair);
  paintFace(man, head, features, seed);
  const auto byte = [](float v) { return static_cast<std::uint8_t>(clamp01(v) * 255); };
  keep("faces/" + man.name + "/hair",
       Texture(man.name, 4, 4, {byte(man.hairColor.r), byte(man.hairColor.g), byte(man.hairColor.b), 255}));
}

}  // namespace

void addHeads(Jobs& jobs) {
  std::vector<Person> people{{"StockFace", Hair::short_, Beard::stubble, kDark, 0.3f}};
  constexpr Hair kStyles[] = {Hair::short_, Hair::crop,   Hair::quiff, Hair::sideParting, Hair::curls,
                              Hair::short_, Hair::shaved, Hair::crop,  Hair::long_};
  constexpr Beard kBeards[] = {Beard::stubble, Beard::full, Beard::none,   Beard::stubble,
                               Beard::goatee,  Beard::full, Beard::stubble};
  const vec3 fair[] = {kBrown, kSandy, kBlond, kBrown, kGinger, kSandy, kDark, kBlond};
  const auto number = [](int i) { return (i < 10 ? "0" : "") + std::to_string(i); };
  for (int i = 1; i <= 18; ++i)
    people.push_back({"dark" + number(i), kStyles[i % 9], kBeards[i % 7], i % 4 ? kBlack : kDark,
                      static_cast<float>(i * 5 % 9) / 9});
  for (int i = 1; i <= 8; ++i)
    people.push_back({"fair" + number(i), kStyles[(i * 2) % 9], kBeards[(i + 2) % 7], fair[i - 1],
                      static_cast<float>(i * 4 % 9) / 9});
  unsigned seed = 0;
  for (const Person& man : people) jobs.push_back([man, number = ++seed] { bakeHead(man, number); });
}
