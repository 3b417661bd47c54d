// The folds that come where cloth bends, at elbows, shoulders, waist, hips and knees, and between them the faint ones
// in which it hangs. The shader shows the first as deep as the cloth is bent at that place, and the others on each man
// in his own way.
#include <cmath>

#include "figure.hpp"

using namespace clay;

namespace {

/// Folds that lie close together in the hollow side of a bend, and spread like a fan on their way round to the other.
/// All lengths are in metres on the cloth.
struct Fan {
  vec2 hollow;  // its middle, from the lower left corner of the area
  float girth;  // of the limb or the trunk
  float apart;  // how far the folds are apart in the hollow
  float reach;  // how far above and below it there are any
  float high;
};

/// One of the two sets of folds that cross each other, and lean over to either side.
float heightOf(const Fan& fan, vec2 p, int seed, float lean) {
  const float angle = 2 * kPi * (p.x - fan.hollow.x) / fan.girth, beside = 0.5f - 0.5f * std::cos(angle);
  const float wave = bumps({p, lean}, 0.07f, static_cast<unsigned>(seed)) - 0.5f;
  const float off = p.y - fan.hollow.y + fan.apart * (1.4f * wave + lean * std::sin(angle));
  const float near = off / (fan.reach * (1 + 0.7f * beside));
  if (std::abs(near) > 1) return 0;
  const float place = off / (fan.apart * (1 + 1.6f * beside)), fold = std::round(place);
  const auto chance = [&](int which) {
    return random(static_cast<int>(fold) + 50, seed * 4 + which, lean > 0 ? 1 : 0);
  };
  // Each fold ends somewhere on its way round.
  const float ends = 0.25f + 0.75f * chance(angle > 0 ? 1 : 0);
  const float there = glm::smoothstep(ends, ends - 0.35f, beside) * (1 - near * near) * (1 - near * near);
  return fan.high * there * (0.4f + 0.6f * chance(2)) * (0.5f + 0.5f * std::cos(2 * kPi * (place - fold)));
}

/// Long folds that run down the cloth, and widen on their way. They begin below `top`, where it lies on the body.
float hanging(vec2 p, vec2 size, float top, int seed) {
  constexpr float kApart = 0.065f;
  const int count = static_cast<int>(size.x / kApart);
  float sum = 0;
  for (int i = 0; i < count; ++i) {
    const auto chance = [&](int which) { return random(i + 20, seed, which); };
    const float from = top - 0.16f * chance(0), down = from - p.y, length = (0.5f + 0.5f * chance(1)) * from;
    if (down <= 0 || down >= length) continue;
    const float t = down / length, bend = 0.005f * std::sin(t * 4 + 7 * chance(2));
    const float first = (static_cast<float>(i) + 0.2f + 0.6f * chance(3)) * kApart;
    const float inwards = 0.4f * (0.5f - first / size.x) * down;  // so that no two cross each other
    const float off = (p.x - first - inwards - bend) / (0.009f + 0.013f * t);
    sum += (0.005f + 0.005f * chance(4)) * std::exp(-off * off) * glm::smoothstep(0.0f, 0.35f, t) *
           glm::smoothstep(1.0f, 0.65f, t);
  }
  return sum * glm::smoothstep(0.0f, 0.03f, std::min(p.x, size.x - p.x));  // not across a seam
}

}  // namespace

void addFolds(Jobs& jobs) {
  const auto fold = [&jobs](const kit::Area& area, vec2 size, float top, std::vector<Fan> fans) {
    jobs.push_back([=] {
      keepBends(area, size, [&](vec2 at) {
        float sum = hanging(at * size, size, top, static_cast<int>(100 * area.left + 10 * area.bottom));
        for (std::size_t i = 0; i < fans.size(); ++i) {
          const int seed = static_cast<int>(i);
          sum += 0.5f * heightOf(fans[i], at * size, seed, 0.9f) + 0.2f * heightOf(fans[i], at * size, seed, -0.9f);
        }
        return sum;
      });
    });
  };
  // On short sleeves the folds of the elbow lie where nothing bends. The picture is stretched on the shoulder.
  fold(kit::kSleeve, {0.36f, 0.64f}, 0.50f,
       {{{0.270f, 0.240f}, 0.36f, 0.038f, 0.130f, 0.0150f}, {{0.220f, 0.540f}, 0.36f, 0.080f, 0.210f, 0.0110f}});
  fold(kit::kFront, {0.47f, 0.59f}, 0.42f,
       {{{0.235f, 0.170f}, 0.94f, 0.055f, 0.200f, 0.0035f},
        {{0.000f, 0.450f}, 0.50f, 0.042f, 0.170f, 0.0100f},
        {{0.470f, 0.450f}, 0.50f, 0.042f, 0.170f, 0.0100f}});
  fold(kit::kBack, {0.47f, 0.59f}, 0.46f,
       {{{0.235f, 0.190f}, 0.94f, 0.060f, 0.200f, 0.0035f},
        {{0.000f, 0.450f}, 0.50f, 0.042f, 0.170f, 0.0100f},
        {{0.470f, 0.450f}, 0.50f, 0.042f, 0.170f, 0.0100f}});
  fold(kit::kTrousers, {0.51f, 0.95f}, 0.86f,
       {{{0.130f, 0.435f}, 0.47f, 0.042f, 0.170f, 0.0190f}, {{0.380f, 0.800f}, 0.47f, 0.055f, 0.170f, 0.0190f}});
}
