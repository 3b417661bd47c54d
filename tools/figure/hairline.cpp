// Where hair and beards grow: the lines around them, and how far each point of the skin lies from these lines.
#include <algorithm>
#include <cmath>
#include <numeric>

#include "heads.hpp"

namespace heads {

using engine::clamp01;

namespace {

/// A line around one half of the head, from the front to the back. The other half has the same one.
class Outline {
 public:
  /// A point of the line: the angle from the front in degrees, and the height there.
  using Line = std::vector<vec2>;
  /// Joins the parts to one line, and rounds its corners.
  Outline(std::initializer_list<Line> parts);
  /// The distance from the line in metres. It is positive above the line.
  float operator()(vec3 p) const;

 private:
  static constexpr int kColumns = 91, kRows = 151;
  static constexpr float kLow = 1.53f, kStep = 0.002f, kDegree = 0.0014f;  // metres; a degree is so long on the skin
  std::vector<float> distance_;                                            // for each 2 degrees and each row
};

Outline::Outline(std::initializer_list<Line> parts) {
  Line points;
  for (const Line& part : parts) points.insert(points.end(), part.begin(), part.end());
  for (int round = 0; round < 2; ++round) {
    Line rounder{points.front()};
    for (std::size_t i = 1; i < points.size(); ++i)
      for (const float t : {0.25f, 0.75f}) rounder.push_back(glm::mix(points[i - 1], points[i], t));
    rounder.push_back(points.back());
    points = std::move(rounder);
  }
  for (int row = 0; row < kRows; ++row)
    for (int column = 0; column < kColumns; ++column) {
      const vec2 p{static_cast<float>(column) * 2 * kDegree, kLow + static_cast<float>(row) * kStep};
      float nearest = 1, height = points.back().y;
      for (std::size_t i = 1; i < points.size(); ++i) {
        const vec2 a{points[i - 1].x * kDegree, points[i - 1].y}, b{points[i].x * kDegree, points[i].y}, way = b - a;
        nearest = std::min(nearest, glm::distance(p, a + way * clamp01(glm::dot(p - a, way) / glm::dot(way, way))));
        if (p.x >= a.x && p.x <= b.x) height = glm::mix(a.y, b.y, (p.x - a.x) / std::max(1e-6f, b.x - a.x));
      }
      distance_.push_back(p.y > height ? nearest : -nearest);
    }
}

float Outline::operator()(vec3 p) const {
  const float column = glm::degrees(std::atan2(std::abs(p.x), p.z + 0.01f)) / 2,
              row = std::clamp((p.y - kLow) / kStep, 0.0f, kRows - 1.001f);
  const int x = std::min(static_cast<int>(column), kColumns - 2), y = static_cast<int>(row);
  const auto at = [&](int i, int j) { return distance_[static_cast<std::size_t>((y + j) * kColumns + x + i)]; };
  const float s = column - static_cast<float>(x), t = row - static_cast<float>(y);
  return glm::mix(glm::mix(at(0, 0), at(1, 0), s), glm::mix(at(0, 1), at(1, 1), s), t);
}

// Around the hair: the forehead or one with bays, the temple, the sideburn and the ear, and the neck, to which longer
// hair reaches farther down.
const Outline::Line kForehead{{0, 1.7650f},  {14, 1.7650f}, {26, 1.7600f}, {36, 1.7510f},
                              {43, 1.7385f}, {48, 1.7265f}, {52, 1.7200f}, {59, 1.7120f}};
const Outline::Line kBays{{0, 1.7720f},  {9, 1.7730f},  {18, 1.7780f}, {27, 1.7860f}, {36, 1.7880f},
                          {44, 1.7800f}, {50, 1.7650f}, {54, 1.7380f}, {59, 1.7180f}};
const Outline::Line kEar{{64, 1.7020f}, {67, 1.6850f}, {71, 1.6660f}, {76, 1.6660f},
                         {78, 1.6850f}, {79, 1.7060f}, {86, 1.7160f}, {98, 1.7170f}};
const Outline::Line kNeck{{107, 1.7110f}, {113, 1.6950f}, {116, 1.6750f}, {121, 1.6530f},
                          {129, 1.6370f}, {142, 1.6260f}, {160, 1.6220f}, {180, 1.6215f}};
const Outline::Line kLowNeck{{106, 1.7100f}, {110, 1.6900f}, {112, 1.6700f}, {116, 1.6400f},
                             {124, 1.6200f}, {138, 1.6080f}, {160, 1.6040f}, {180, 1.6035f}};
const Outline kShort{kForehead, kEar, kNeck}, kLong{kForehead, kEar, kLowNeck}, kReceding{kBays, kEar, kNeck};
const Outline kPatka{{{0, 1.7470f}, {30, 1.7410f}, {60, 1.7260f}, {78, 1.7170f}},
                     {{98, 1.7120f}, {112, 1.6940f}, {130, 1.6580f}, {180, 1.6400f}}};

// Above a beard: below the nose and over the cheek, where it may grow high or follow the jaw, then to the sideburn and
// down behind the jaw.
const Outline::Line kHighCheek{{0, 1.6425f},  {8, 1.6415f},  {14, 1.6370f}, {22, 1.6350f},
                               {34, 1.6390f}, {46, 1.6480f}, {56, 1.6590f}, {64, 1.6760f}};
const Outline::Line kLowCheek{{0, 1.6425f},  {8, 1.6415f},  {13, 1.6350f}, {20, 1.6240f},
                              {30, 1.6190f}, {42, 1.6240f}, {54, 1.6370f}, {62, 1.6560f}};
const Outline::Line kJaw{{68, 1.6900f}, {77, 1.6900f}, {80, 1.6600f}, {84, 1.6300f},
                         {92, 1.5900f}, {100, 1.53f},  {180, 1.50f}};
const Outline kHighBeard{kHighCheek, kJaw}, kLowBeard{kLowCheek, kJaw};

}  // namespace

float browLine(vec3 p, Hair style) {
  if (style == Hair::patka || p.z < 0) return 0;
  return glm::smoothstep(1.728f, 1.752f, p.y) * clamp01(p.z * 25);
}

float scalp(vec3 p, Hair style) {
  switch (style) {
    case Hair::receding:
      return kReceding(p);
    case Hair::mohawk:
      return std::min({kShort(p), p.y - 1.6480f, 0.018f + 0.011f * glm::smoothstep(1.64f, 1.76f, p.y) - std::abs(p.x)});
    case Hair::waves:
    case Hair::mane:
    case Hair::locks:
      return kLong(p);
    case Hair::patka:
      return kPatka(p);
    default:
      return kShort(p);
  }
}

float ownShare(const Man& man, unsigned which) {
  const std::string_view name = man.name;
  const unsigned mixed = std::accumulate(name.begin(), name.end(), 7u + which * 977u, [](unsigned sum, char c) {
    return (sum ^ static_cast<unsigned>(c)) * 16777619u;
  });
  return static_cast<float>((mixed >> 12) % 1000) / 999.0f;
}

float beardArea(vec3 p, const Man& man) {
  const float side = std::abs(p.x), up = p.y - kMouth;
  const float lips = (glm::length(vec2(p.x / 0.0250f, (up - 0.0005f) / (up > 0 ? 0.0082f : 0.0098f))) - 1) * 0.009f;
  const float throat = p.y - 1.5560f + 0.8f * std::min(0.0f, p.z - 0.05f);
  if (man.beard != Beard::moustache && man.beard != Beard::goatee) {
    constexpr float kRound = 0.014f;  // metres over which the corners between these lines are rounded
    float cheek = -glm::mix(kLowBeard(p), kHighBeard(p), ownShare(man, 1));
    if (man.hair == Hair::bald)
      cheek = clay::melted(cheek, 1.668f - p.y, kRound);  // there is no hair that it could meet
    return std::min(clay::melted(cheek, throat, kRound), lips);
  }
  if (p.z < 0.02f) return -1;
  // A moustache is highest below the nose, and bends down around the corners of the mouth.
  const float moustache =
      std::min({0.0290f + 0.0040f * ownShare(man, 2) - side, up - 0.0020f + 0.0060f * clamp01((side - 0.022f) / 0.006f),
                0.0225f - 9.0f * side * side - up});
  if (man.beard == Beard::moustache) return std::min(lips, moustache);
  const float chin = std::min(0.0235f + 0.0050f * ownShare(man, 3) - side, 0.0070f - up),
              between = std::min(0.0050f - std::abs(side - 0.0275f), 0.0120f - up);
  return std::min({lips, throat, std::max({moustache, chin, between})});
}

}  // namespace heads
