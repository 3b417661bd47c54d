// Hair and beards: how each style is combed, how far it stands off the skin, and its strands.
#include <cmath>
#include <mutex>

#include "heads.hpp"

namespace heads {

using clay::bumps;
using clay::random;
using engine::clamp01;
using engine::unit;

namespace {

using clay::kPi;

constexpr vec3 kMiddle{0, 1.700f, -0.012f};  // of the skull
constexpr float kRadius = 0.095f;            // about, from there to the hair

/// How a style is combed. Its hair runs over the head like the meridians of a globe, from one pole to the other, and
/// lies in locks that cover each other like shingles.
struct Comb {
  vec3 from, top;  // the pole where the strands begin, and the meridian in the middle of the texture
  float reach;     // how far the texture goes round to both sides of that meridian, in radians
  int locks;       // side by side around the whole globe
  float length;    // of a lock, in radians; those of more than a half turn have no ends
  float bent;      // how far the strands swing aside
  float bold;      // how well the texture shows the locks, from 0 to 1
};
constexpr float kAround = kPi * 1.08f, kOver = 2.35f;  // the texture goes round everything, or leaves out the throat
constexpr float kEndless = 9;

const Comb& combOf(Hair style) {
  static const Comb crown{unit({0, 0.915f, -0.40f}), {0, 0.4f, 0.9f}, kAround, 24, 0.45f, 0.9f, 0.8f},
      forwards{unit({0, 0.900f, -0.44f}), {0, 0.4f, 0.9f}, kAround, 18, 0.95f, 0.8f, 0.8f},
      aside{unit({1, 0.28f, 0.05f}), {0, 1, 0}, kOver, 22, 1.10f, 0.5f, 1},
      back{unit({0, 0.10f, 1}), {0, 1, 0}, kOver, 22, 1.05f, 0.5f, 1},
      spiky{unit({1, 0.02f, 0}), {0, 1, 0}, kOver, 25, kEndless, 0.1f, 1},
      wavy{unit({0, 0.10f, 1}), {0, 1, 0}, kOver, 18, 1.60f, 0.6f, 1},
      hanging{unit({0, 1, 0.10f}), {0, 0, 1}, kAround, 22, kEndless, 0.8f, 0.9f},
      tied{unit({0, 0.866f, -0.50f}), {0, 0.5f, 0.9f}, kAround, 30, kEndless, 0.2f, 0.6f},
      folded{unit({0, 1, 0.30f}), {0, 0, 1}, kAround, 15, kEndless, 0.9f, 0.8f},
      rows{unit({0, -0.10f, 1}), {0, 1, 0}, kOver, 24, kEndless, 0.0f, 1},
      ropes{unit({0, 1, -0.10f}), {0, 0, 1}, kAround, 18, kEndless, 0.3f, 1},
      curly{unit({0, 1, 0}), {0, 0, 1}, kAround, 24, 1, 0, 1};
  switch (style) {
    case Hair::sides:
      return forwards;
    case Hair::parting:
      return aside;
    case Hair::quiff:
      return back;
    case Hair::mohawk:
      return spiky;
    case Hair::waves:
      return wavy;
    case Hair::mane:
      return hanging;
    case Hair::bun:
      return tied;
    case Hair::patka:
      return folded;
    case Hair::braids:
      return rows;
    case Hair::locks:
      return ropes;
    case Hair::curls:
    case Hair::afro:
      return curly;
    default:
      return crown;
  }
}

/// The direction from the middle of the skull to a point of the hair. At the back it is bent upwards, so that strands
/// that run backwards turn down to the neck instead of meeting in one point.
vec3 wayTo(vec3 p) {
  vec3 way = unit(p - kMiddle);
  if (way.z < 0) way.y += 1.1f * way.z * way.z;
  return unit(way);
}

/// A place on the globe: the angle around its axis, and the angle from the pole.
struct OnGlobe {
  float round, along;
};
OnGlobe onGlobe(vec3 out, const Comb& comb) {
  const vec3 top = unit(comb.top - comb.from * glm::dot(comb.top, comb.from)), side = glm::cross(top, comb.from);
  return {std::atan2(glm::dot(out, side), glm::dot(out, top)),
          std::acos(std::clamp(glm::dot(out, comb.from), -1.0f, 1.0f))};
}
vec3 fromGlobe(OnGlobe place, const Comb& comb) {
  const vec3 top = unit(comb.top - comb.from * glm::dot(comb.top, comb.from)), side = glm::cross(top, comb.from);
  return comb.from * std::cos(place.along) +
         (top * std::cos(place.round) + side * std::sin(place.round)) * std::sin(place.along);
}

/// What a lock of hair is like at one point.
struct Lock {
  float body;  // 1 on its back, 0 in the gap between two locks
  float tone;  // its own random value, from 0 to 1
};

/// Round curls, each around a random point near the middle of its cell.
Lock curlAt(vec3 p, float size) {
  const glm::ivec3 cell(glm::floor(p / size));
  float nearest = 9, tone = 0;
  for (int k = 0; k < 27; ++k) {
    const glm::ivec3 c = cell + glm::ivec3(k % 3 - 1, k / 3 % 3 - 1, k / 9 - 1);
    const int id = c.x * 71 + c.y * 1009 + c.z * 9176;
    const vec3 at = vec3(c) + 0.5f + 0.7f * (vec3(random(id, 1), random(id, 2), random(id, 3)) - 0.5f);
    if (const float far = glm::distance(at, p / size); far < nearest) nearest = far, tone = random(id, 4);
  }
  return {clamp01(1.10f - 1.5f * nearest * nearest), tone};
}

/// The lock at a place, which is given as `wayTo` returns it.
Lock lockAt(vec3 out, Hair style) {
  if (style == Hair::curls) return curlAt(out * kRadius, 0.024f);
  if (style == Hair::afro) return curlAt(out * kRadius, 0.018f);
  const Comb& comb = combOf(style);
  const OnGlobe at = onGlobe(out, comb);
  const float swing =
      comb.bent * (bumps(out, 0.35f, 3) - 0.5f) * 1.6f + (style == Hair::waves ? 0.40f * std::sin(at.along * 8) : 0.0f);
  const float across = (at.round / (2 * kPi) + 0.5f) * static_cast<float>(comb.locks) + swing;
  const int lane = static_cast<int>(std::floor(across));
  const int own = (lane + 4 * comb.locks) % comb.locks;
  const float aside = std::abs(across - static_cast<float>(lane) - 0.5f) * 2;
  const auto lock = [&](float body, int row) {  // at the poles all strands meet, and no lock stands out
    return Lock{glm::mix(0.75f, body, clamp01(std::sin(at.along) * 2.8f - 0.3f)), random(own, row)};
  };
  if (comb.length == kEndless) return lock(std::sqrt(clamp01(1 - std::pow(aside, 2.4f))), 0);
  const float shift = at.along / comb.length + random(own, 0);
  const int row = static_cast<int>(std::floor(shift));
  const float down = shift - static_cast<float>(row);
  // A lock is widest in its middle. Its tip lies on the root of the next one.
  const float narrow = 1 + 0.7f * clamp01((down - 0.7f) / 0.3f);
  const float round = std::sqrt(clamp01(1 - std::pow(clamp01(aside * narrow), 2.4f)));
  return lock(round * (0.55f + 0.45f * down) * clamp01(down * 7 + 0.35f) * clamp01((1 - down) * 9 + 0.3f), row + 1);
}

/// How far the hair stands off, where it is not held down by its edge.
float thickness(vec3 p, vec3 out, Hair style) {
  const float up = glm::smoothstep(1.735f, 1.780f, p.y), front = clamp01((p.z + 0.02f) / 0.09f);
  const auto locks = [&](float low) { return glm::mix(low, 1.0f, lockAt(out, style).body); };
  switch (style) {
    case Hair::bald:
    case Hair::shaved:
      return 0;
    case Hair::receding:
      return 0.0030f + 0.0030f * up;
    case Hair::crop:
      return 0.0034f + 0.0062f * up * locks(0.40f);
    case Hair::sides:
      return 0.0030f + up * (0.0110f + 0.0080f * front) * locks(0.40f);
    case Hair::parting: {
      // The hair rises beside the parting, and falls to the other side.
      const float off = p.x - 0.037f, parting = std::exp(-std::pow(off / 0.0045f, 2.0f)) * clamp01(p.z * 14 + 0.9f);
      const float lift = off < 0 ? 0.0150f + 0.06f * std::max(off, -0.09f) : 0.0060f;
      return 0.0040f + up * lift * (0.8f + 0.4f * front) * locks(0.45f) * (1 - 0.95f * parting);
    }
    case Hair::quiff:
      return 0.0030f + up * (0.0080f + 0.0190f * front * front) * locks(0.45f);
    case Hair::curls:
      return 0.0040f + (0.0050f + 0.0130f * up) * locks(0.10f);
    case Hair::waves:
      return 0.0050f +
             (0.0030f + 0.0110f * up) * locks(0.50f) * (1 + 0.22f * std::sin(onGlobe(out, combOf(style)).along * 8));
    case Hair::mane:
      return 0.0045f + 0.0075f * locks(0.40f) * (1 - 0.5f * front);
    case Hair::bun:
      return 0.0036f + 0.0032f * up + 0.0014f * locks(0);
    case Hair::mohawk:  // spikes, one behind the other
      return (0.0060f + 0.0270f * up * locks(0.62f)) * (1 - std::pow(std::abs(p.x) / 0.030f, 2.0f));
    case Hair::afro:  // its outline is a ball
      return 0.0050f;
    case Hair::braids:
      return 0.0010f + 0.0060f * locks(0);
    case Hair::locks:
      return 0.0045f + 0.0080f * locks(0);
    case Hair::patka:
      return 0.0045f + 0.0026f * locks(0);
  }
  return 0;
}

/// The share of its thickness that hair reaches at this distance from its edge. Short hair is faded at neck and ears,
/// where it begins with nothing. At the forehead it rises sooner, but lies flat on the skin where it begins.
float heldDown(vec3 p, Hair style) {
  float area = scalp(p, style) - 0.016f * onEar(p);
  if (area <= -0.004f) return 0;
  // The tips of locks that are combed forwards make the fringe uneven.
  if ((style == Hair::crop || style == Hair::sides) && p.z > 0.02f)
    area += 0.004f * (lockAt(wayTo(p), style).body - 0.5f) * glm::smoothstep(1.735f, 1.752f, p.y);
  if (area <= 0) return 0;
  if (style == Hair::patka) return 0.35f + 0.65f * glm::smoothstep(0.0f, 0.020f, area);
  if (style == Hair::mohawk) return clamp01(area / 0.004f);
  const bool isLong = style == Hair::mane || style == Hair::locks || style == Hair::afro || style == Hair::waves;
  const float faded = isLong ? 0.012f : 0.040f;
  const float front = glm::smoothstep(1.725f, 1.755f, p.y) * clamp01(p.z * 20 + 0.2f);
  const float uneven = 0.009f * browLine(p, style) * (bumps(p * vec3(1, 0.4f, 1), 0.009f, 21) - 0.5f);
  const float t = clamp01((area + uneven + 0.002f * front) / glm::mix(faded, 0.028f, front));
  return glm::mix(t, t * t * (3 - 2 * t), front);
}

/// Adds hair that hangs down from the head, is tied up on it, or stands far off.
void addLoose(Clay& hair, Hair style) {
  if (style == Hair::bun) {
    hair.ball({0, 1.792f, -0.110f}, {0.027f, 0.026f, 0.026f}, 0.008f);
  } else if (style == Hair::patka) {
    hair.ball({0, 1.8190f, 0.024f}, {0.028f, 0.022f, 0.029f}, 0.018f);
  } else if (style == Hair::afro) {
    // A ball that leaves the face free: it begins at the hairline, and goes forwards from there.
    hair.add(
        [](vec3 p) {
          const vec3 way = (p - vec3(0, 1.738f, -0.022f)) / vec3(0.114f, 0.105f, 0.122f);
          const float ball = (glm::length(way) - 1) * 0.11f - 0.006f * lockAt(wayTo(p), Hair::afro).body;
          return std::max(ball, 0.8f * (0.55f * std::max(0.0f, sculpture()(p)) - scalp(p, Hair::afro)));
        },
        0.004f);
  } else if (style == Hair::mane) {
    // It falls behind the ears, and ends in uneven tips.
    hair.add(
        [](vec3 p) {
          const Lock lock = lockAt(wayTo(vec3(p.x, 1.70f, p.z)), Hair::mane);
          const float low = 1.562f + 0.012f * lock.tone + 0.010f * (1 - lock.body), t = clamp01((1.74f - p.y) / 0.17f);
          const float wide = glm::mix(0.078f, 0.070f, t * t) + 0.007f * lock.body;
          const float deep = glm::mix(0.100f, 0.084f, t) + 0.007f * lock.body;
          const float round = (glm::length(vec2(p.x / wide, (p.z + 0.010f) / deep)) - 1) * wide;
          return std::max({round + 0.5f * std::max(0.0f, low + 0.025f - p.y), low - p.y, p.y - 1.74f,
                           0.7f * (p.z + 0.030f + 0.25f * (1.70f - p.y))});
        },
        0.010f);
  } else if (style == Hair::locks) {
    constexpr int kCount = 9;
    for (int i = 0; i < kCount; ++i) {
      const float t = static_cast<float>(i) / (kCount - 1) * 2 - 1, angle = kPi + t * 1.25f;
      const auto at = [&](float out, float y) {
        return vec3(std::sin(angle) * 0.078f * out, y, std::cos(angle) * 0.094f * out - 0.012f);
      };
      const float low = 1.585f + 0.030f * random(i, 9) + 0.020f * t * t;
      hair.stick(at(0.98f, 1.735f), at(1.08f, 1.66f), 0.0110f, 0.0125f, 0.004f);
      hair.stick(at(1.08f, 1.66f), at(1.04f + 0.1f * random(i, 8), low), 0.0125f, 0.0090f, 0.002f);
    }
  }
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
  Clay hair = grownBy([=](vec3 p) {
    const float held = heldDown(p, style);
    // The shortest hair has a thickness, too, so that it does not shine like the skin.
    return held > 0 ? std::max(held * thickness(p, wayTo(p), style), std::min(0.0014f, 0.5f * scalp(p, style))) : 0;
  });
  addLoose(hair, style);
  return hair;
}

/// The part of a shape that stands off the skin. It ends where it would be thinner than half a millimetre. There the
/// skin is painted like hair.
Mesh offTheSkin(const Clay& covered, vec3 min, vec3 max, int triangles) {
  const auto off = [&](vec3 p) { return sculpture()(p) - covered(p) - 0.0005f; };
  Mesh mesh = clay::polygons(covered, min, max, 0.0036f, triangles, [&](vec3 p) { return off(p) > 0 ? 1.0f : 0.02f; });
  clay::slice(mesh, off);
  clay::keepOnly(mesh, [&](vec3 p) { return off(p) > 0; });
  clay::shadeCorners(mesh, covered, 0.04f);
  // The skin has larger triangles. Without the edge sunk into it, one could see through between them.
  for (std::size_t i = 0; i < mesh.positions.size(); ++i) {
    if (off(mesh.positions[i]) >= 0.0003f) continue;
    mesh.positions[i] -= sculpture().normal(mesh.positions[i]) * 0.0035f;
    mesh.colors[i] = {150, 150, 150, 70};  // hair is dark where it meets the skin
  }
  return mesh;
}

// The texture: strands of the hair above, those of the beard below them, and cloth in the corner.
constexpr int kWide = 272, kHigh = 200;
// Nothing lies at the lower edge: from afar it mixes with the texture below.
constexpr kit::Area kStrands{0, 0.10f, 1, 0.60f}, kBeard{0, 0.73f, 0.75f, 0.27f}, kCloth{0.80f, 0.76f, 0.20f, 0.24f};

/// Unwraps hair along its strands. Where a triangle lies on the line at which the globe's meridians end, some of its
/// corners are counted a turn further, so that they stay beside the others.
void unwrapHair(Mesh& mesh, Hair style) {
  const Comb& comb = combOf(style);
  const auto round = [&](vec3 p) { return onGlobe(wayTo(p), comb).round; };
  clay::unwrap(
      mesh,
      [&](vec3 middle, vec3 corner) {
        return static_cast<int>(std::lround((round(middle) - round(corner)) / (2 * kPi)));
      },
      [&](int turns, vec3 p) {
        const OnGlobe place = onGlobe(wayTo(p), comb);
        const float angle = place.round + 2 * kPi * static_cast<float>(turns);
        return kStrands.at(0.5f + angle / (2 * comb.reach), place.along / kPi);
      });
}

/// Adds a strand that has come loose. It begins in the hair and ends in a tip that stands off.
void addStrand(Mesh& mesh, const Clay& hair, vec3 at, vec3 way, float length, float lifted) {
  constexpr int kSteps = 3;
  constexpr float kHalf = 0.0014f;  // of its width, in metres
  const auto first = static_cast<std::uint32_t>(mesh.positions.size());
  for (int i = 0; i <= kSteps; ++i) {
    const float t = static_cast<float>(i) / kSteps, high = i == 0 ? -0.0010f : glm::mix(0.0032f, lifted, t);
    for (int k = 0; k < 4; ++k) at -= sculpture().normal(at) * (hair(at) - high);
    const vec3 out = sculpture().normal(at), along = unit(way - out * glm::dot(way, out));
    // It is turned a little on its side, so that it can also be seen against the sky.
    const vec3 aside = unit(glm::cross(along, out) + 0.8f * out) * (kHalf * (1 - t * t));
    for (const float side : {-1.0f, 1.0f}) {
      mesh.positions.push_back(at + aside * side);
      mesh.normals.push_back(out);
      mesh.colors.push_back({190, 190, 190, 150});
    }
    at += along * (length / kSteps);
  }
  for (std::uint32_t a = first; a < first + 2 * kSteps; a += 2)
    for (const auto& [b, c, d] : {std::array{a, a + 1, a + 2}, std::array{a + 1, a + 3, a + 2}})
      mesh.triangles.insert(mesh.triangles.end(), {b, c, d});
}

/// Some strands fall over the line above the forehead, and some stand off elsewhere.
void addStrands(Mesh& mesh, const Clay& hair, Hair style) {
  const bool isCombed = style == Hair::crop || style == Hair::sides || style == Hair::parting || style == Hair::quiff ||
                        style == Hair::waves || style == Hair::mane || style == Hair::curls;
  if (!isCombed) return;
  const auto own = [style](int i, int which) { return random(i, which, static_cast<int>(style), 77); };
  constexpr int kFront = 6, kElsewhere = 14;
  for (int i = 0; i < kFront; ++i) {
    const float round = (static_cast<float>(i) + own(i, 0)) / kFront * 2 - 1, angle = round * 0.70f;
    addStrand(mesh, hair,
              kMiddle + vec3(std::sin(angle) * 0.080f, 0.067f - 0.016f * round * round, std::cos(angle) * 0.090f),
              {1.1f * (own(i, 1) - 0.5f), -1, 0}, glm::mix(0.015f, 0.024f, own(i, 2)), 0.0026f);
  }
  const Comb& comb = combOf(style);
  for (int i = 0; i < kElsewhere; ++i) {
    const float angle = (static_cast<float>(i) + own(i, 3)) / kElsewhere * 2 * kPi,
                high = glm::mix(0.25f, 0.9f, own(i, 4));
    const vec3 out = unit({std::sin(angle), high * 1.2f, std::cos(angle)});
    if (scalp(kMiddle + out * kRadius, style) < 0.030f) continue;
    OnGlobe place = onGlobe(wayTo(kMiddle + out * 0.1f), comb);
    const vec3 before = fromGlobe(place, comb);
    place.along += 0.1f;
    addStrand(mesh, hair, kMiddle + out * 0.105f, fromGlobe(place, comb) - before, glm::mix(0.020f, 0.034f, own(i, 5)),
              glm::mix(0.003f, 0.007f, own(i, 6)));
  }
}

Mesh headHairMesh(Hair style) {
  if (style == Hair::bald || style == Hair::shaved) return Mesh();
  const int triangles = style == Hair::mane                                ? 1740
                        : style == Hair::locks                             ? 1540
                        : style == Hair::braids                            ? 1460
                        : style == Hair::afro || style == Hair::curls      ? 1200
                        : style == Hair::mohawk || style == Hair::receding ? 950
                                                                           : 1060;
  const Clay hair = headHair(style);
  Mesh strands;
  addStrands(strands, hair, style);
  Mesh mesh =
      offTheSkin(hair, {-0.135f, 1.545f, -0.165f}, {0.135f, 1.875f, 0.145f}, triangles - strands.triangleCount());
  mesh.append(strands);
  unwrapHair(mesh, style);
  return mesh;
}

/// A beard that stands off the skin. It is thickest at the chin, and thin at its edges and beside the ears.
Mesh beardMesh(const Man& man) {
  const Beard kind = man.beard;
  if (kind == Beard::shaven || kind == Beard::stubble || kind == Beard::short_) return Mesh();
  const bool isLong = kind == Beard::long_, isSmall = kind == Beard::moustache || kind == Beard::goatee;
  const float rich = glm::mix(0.6f, 1.4f, ownShare(man, 4)), pointed = ownShare(man, 5);
  Clay beard = grownBy([=, &man](vec3 p) {
    const float area = beardArea(p, man);
    if (area <= 0) return 0.0f;
    const float chin = glm::smoothstep(1.625f, 1.585f, p.y) * clamp01(p.z / 0.05f) *
                       (1 - pointed * glm::smoothstep(0.010f, 0.040f, std::abs(p.x)));
    const float thick = 0.0036f + 0.0075f * rich * chin * (isSmall ? 0.6f : 1.0f);
    return glm::smoothstep(0.0f, isSmall ? 0.0060f : 0.0120f, area) * thick * glm::smoothstep(1.680f, 1.640f, p.y) *
           (0.8f + 0.4f * bumps(p * vec3(1, 0.4f, 1), 0.008f, 9));
  });
  if (isLong) {
    const float wide = glm::mix(0.036f, 0.029f, pointed), down = 0.010f * ownShare(man, 6);
    Clay lock;
    lock.ball({0, 1.568f - 0.5f * down, 0.072f}, {wide, 0.034f + down, 0.028f});
    // Its lower side rises to the throat, and ends where the painted hair does.
    beard.add(
        [=](vec3 p) {
          const float below = 1.557f - (0.75f + 25 * down) * (p.z - 0.050f) - p.y;
          return -clay::melted(-lock(p), -0.8f * below, 0.010f);
        },
        0.016f);
  }
  Mesh mesh = isSmall ? offTheSkin(beard, {-0.045f, 1.535f, 0.020f}, {0.045f, 1.66f, 0.135f},
                                   kind == Beard::moustache ? 110 : 220)
                      : offTheSkin(beard, {-0.085f, 1.505f, -0.020f}, {0.085f, 1.70f, 0.135f}, 530);
  for (const vec3& p : mesh.positions)
    mesh.uvs.push_back(kBeard.at(0.5f + std::atan2(p.x, p.z + 0.01f) / kPi, (p.y - 1.50f) / 0.20f));
  rig::tie(mesh, faceShares);  // the beard moves with the skin below it
  return mesh;
}

/// A padded band around the forehead, on top of the hair. It lies lower at the back.
Mesh bandMesh(Hair style) {
  constexpr std::uint32_t kCount = 28, kRows = 3;
  const Clay hair = headHair(style);
  Mesh band;
  for (std::uint32_t i = 0; i < kCount; ++i) {
    const float angle = 2 * kPi * static_cast<float>(i) / kCount;
    const vec3 out{std::sin(angle), 0, std::cos(angle)};
    // The band is stretched over the locks, so it lies as far out as the highest lock near by.
    float far = 0;
    for (const float up : {-0.008f, 0.0f, 0.008f})
      for (const float aside : {-0.16f, 0.0f, 0.16f}) {
        const vec3 way{std::sin(angle + aside), 0, std::cos(angle + aside)},
            middle{0, 1.742f + 0.012f * out.z + up, -0.012f};
        vec3 p = middle + way * 0.16f;
        for (int step = 0; step < 12; ++step) p -= way * hair(p) * 0.6f;
        far = std::max(far, glm::distance(p, middle));
      }
    constexpr vec2 kRow[kRows] = {{-0.0120f, 0.0040f}, {0.0000f, 0.0060f}, {0.0120f, 0.0040f}};
    for (const vec2& row : kRow)
      band.positions.push_back(vec3(0, 1.742f + 0.012f * out.z + row.x, -0.012f) + out * (far + row.y));
    const std::uint32_t a = kRows * i, b = kRows * ((i + 1) % kCount);
    for (std::uint32_t r = 0; r + 1 < kRows; ++r)
      band.triangles.insert(band.triangles.end(), {a + r, b + r, a + r + 1, a + r + 1, b + r, b + r + 1});
  }
  band.calculateNormals(80);
  band.uvs.assign(band.positions.size(), kCloth.at(0.5f, 0.5f));
  band.colors.assign(band.positions.size(), {255, 255, 255, 255});
  return band;
}

/// Makes what belongs to a style only once, because many men share it. The first job that needs it makes it.
template <auto make>
const auto& once(Hair style) {
  constexpr std::size_t kStyles = static_cast<std::size_t>(Hair::patka) + 1;
  static std::array<std::pair<std::once_flag, decltype(make(style))>, kStyles> all;
  auto& entry = all.at(static_cast<std::size_t>(style));
  std::call_once(entry.first, [&] { entry.second = make(style); });
  return entry.second;
}

/// A point of the texture.
struct Strand {
  float light, bare;  // how light the hair is, and how much of the skin shows through it, from 0 to 1
  vec3 at;            // about there on the modelled head
};

std::vector<Strand> strandsOf(Hair style) {
  const Comb& comb = combOf(style);
  const bool isCurly = style == Hair::curls || style == Hair::afro;
  const bool isShort = style == Hair::crop || style == Hair::receding || style == Hair::sides || style == Hair::quiff;
  const int high = static_cast<int>(kStrands.top() * kHigh) + 2;
  std::vector<Strand> all;
  for (int y = 0; y < high; ++y)
    for (int x = 0; x < kWide; ++x) {
      const float u = (static_cast<float>(x) + 0.5f) / kWide,
                  v = ((static_cast<float>(y) + 0.5f) / kHigh - kStrands.bottom) / kStrands.height;
      const OnGlobe at{(u - 0.5f) * 2 * comb.reach, clamp01(v) * kPi};
      const vec3 out = fromGlobe(at, comb);
      const Lock lock = lockAt(out, style);
      const vec3 place =
          isCurly ? out * 20.0f
                  : vec3(std::cos(at.round) * 9, std::sin(at.round) * 9, at.along * 0.9f + 3 * bumps(out, 0.30f, 8));
      const float fine = 0.6f * bumps(place, 0.32f, 1) + 0.4f * bumps(place, 0.9f, 2);
      const float halo = std::exp(-std::pow((out.y - 0.66f) / 0.14f, 2.0f));
      const float clear = isCurly ? 1 : clamp01(std::sin(at.along) * 2.5f);  // at the poles all strands meet
      const float bold = comb.bold * (isShort ? glm::mix(0.10f, style == Hair::receding ? 0.4f : 1.0f,
                                                         glm::smoothstep(0.35f, 0.65f, out.y))
                                              : 1.0f);
      float light = 0.54f + halo * (0.10f + 0.22f * fine) +
                    clear * (bold * (0.42f * (lock.body - 0.55f) + 0.16f * (lock.tone - 0.5f)) + 0.46f * (fine - 0.5f));
      float bare = 0;
      if (style == Hair::curls) light += 0.14f * std::cos(lock.body * 11);
      if (style == Hair::braids) {
        // Three strands cross each other, and the skin shows between the rows.
        light = 0.60f * light + 0.16f * std::sin(at.along * 44 + 3 * lock.body);
        bare = 0.8f * clamp01(1.4f - lock.body * 2.6f) * clear;
      }
      if (style == Hair::parting)
        bare = 0.55f * clamp01(1.3f - std::abs(out.x - 0.36f) / 0.014f) * clamp01(out.z * 3 + 0.9f);
      vec3 way = out;
      if (way.z < 0) way.y -= 0.75f * way.z * way.z;  // about what `wayTo` has done
      all.push_back({clamp01(light), bare, kMiddle + kRadius * way});
    }
  return all;
}

}  // namespace

float greyness(const Man& man) { return clamp01((man.age - 0.35f) * 1.5f); }

Mesh hairMesh(const Man& man) {
  Mesh mesh = once<headHairMesh>(man.hair);
  if (man.mark == Mark::band) mesh.append(bandMesh(man.hair));
  rig::tie(mesh, [](vec3 p) { return rig::shares(onFigure(p)); });  // hair on the neck does not turn with the head
  mesh.append(beardMesh(man));
  return mesh;
}

vec3 headColor(const Man& man, vec3 p) {
  if (man.mark != Mark::dyed) return man.hairColor;
  const float share = man.hair == Hair::locks ? 1 : glm::smoothstep(0.12f, 0.45f, wayTo(p).y);  // short sides stay dark
  return glm::mix(man.hairColor, vec3(0.62f, 0.46f, 0.26f), share);
}

vec3 clothColor(const Man& man) { return man.hair == Hair::patka ? vec3(0.09f, 0.12f, 0.23f) : vec3(0.90f); }

vec3 strand(vec3 color, float light, float grey) {
  // Black hair is a dark brown that shines.
  const float dark = clamp01(1 - (color.r + color.g + color.b) / 0.55f);
  color = glm::mix(color, vec3(0.150f, 0.118f, 0.104f), 0.75f * dark);
  const float fair = clamp01((color.r + color.g + color.b - 0.4f) * 1.6f);  // such hair only turns pale
  color = glm::mix(color, glm::mix(vec3(0.50f, 0.49f, 0.47f), 1.1f * color + 0.06f, fair), clamp01(grey));
  const float mean = (color.r + color.g + color.b) / 3;  // the sun makes light hair yellow enough
  color = glm::mix(color, vec3(mean), 0.30f * clamp01(mean * 4 - 0.45f));
  return color * (0.45f + 0.90f * light) + vec3(0.10f, 0.09f, 0.08f) * (1 - 0.8f * dark) * light * light * light;
}

/// The skin that shows where hair is parted. Hair is drawn without the tone of the man's own skin, so this is the usual
/// one of those who have this face.
vec3 scalpTone(const Man& man) {
  switch (man.name[0]) {
    case 'f':  // fair
      return {0.68f, 0.50f, 0.38f};
    case 'c':  // coil
      return {0.30f, 0.20f, 0.145f};
    default:
      return {0.47f, 0.32f, 0.22f};
  }
}

engine::Texture paintHair(const Man& man) {
  engine::Texture picture(man.name, kWide, kHigh);
  const std::vector<Strand>& strands = once<strandsOf>(man.hair);
  const float old = greyness(man);
  for (int y = 0; y < kHigh; ++y)
    for (int x = 0; x < kWide; ++x) {
      const float u = static_cast<float>(x) / kWide;
      const vec3 at(static_cast<float>(x), static_cast<float>(y), 0);
      vec3 color = clothColor(man);
      float bare = 0;
      if (const auto i = static_cast<std::size_t>(y * kWide + x); i < strands.size()) {
        const float light = strands[i].light;
        bare = strands[i].bare;
        color = man.hair == Hair::patka
                    ? color * (0.6f + 0.7f * light)
                    : strand(headColor(man, strands[i].at), light, old * 0.8f * (bumps(at, 1.3f, 6) - 0.45f));
      } else if (u < kBeard.right() + 0.01f) {
        const float fine = bumps(at * vec3(1, 0.5f, 1), 1.2f), broad = bumps(at * vec3(1, 0.6f, 1), 6.0f, 1);
        const float grey = bumps(at, 0.75f, 6);
        color = strand(man.hairColor, 0.25f + 0.35f * fine + 0.15f * broad, old * 0.9f * (grey - 0.15f));
      }
      color = glm::mix(color, scalpTone(man), bare);
      const auto byte = [](float c) { return static_cast<std::uint8_t>(clamp01(c) * 255 + 0.5f); };
      picture.setPixel(x, y, {byte(color.r), byte(color.g), byte(color.b), 0});
    }
  return picture;
}

}  // namespace heads
