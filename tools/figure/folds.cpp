// The folds that come where cloth bends: at elbows, shoulders, waist, hips and knees. The picture has them everywhere,
// and the shader shows them as deep as the cloth is bent at that place.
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
  return fan.high * there * (0.4f + 0.6f * chance(2)) * std::abs(std::cos(kPi * (place - fold)));
}

}  // namespace

void addFolds(Jobs& jobs) {
  const auto fold = [&jobs](const kit::Area& area, vec2 size, std::vector<Fan> fans) {
    jobs.push_back([=] {
      keepBends(area, size, [&](vec2 at) {
        float sum = 0;
        for (std::size_t i = 0; i < fans.size(); ++i) {
          const int seed = static_cast<int>(i);
          sum += std::max(heightOf(fans[i], at * size, seed, 0.9f), heightOf(fans[i], at * size, seed, -0.9f));
        }
        return sum;
      });
    });
  };
  // On short sleeves the folds of the elbow lie where nothing bends. The picture is stretched on the shoulder.
  fold(kit::kSleeve, {0.36f, 0.64f},
       {{{0.270f, 0.240f}, 0.36f, 0.032f, 0.130f, 0.0125f}, {{0.220f, 0.540f}, 0.36f, 0.080f, 0.210f, 0.0180f}});
  fold(kit::kFront, {0.47f, 0.59f},
       {{{0.235f, 0.170f}, 0.94f, 0.055f, 0.200f, 0.0160f},
        {{0.000f, 0.450f}, 0.50f, 0.042f, 0.170f, 0.0100f},
        {{0.470f, 0.450f}, 0.50f, 0.042f, 0.170f, 0.0100f}});
  fold(kit::kBack, {0.47f, 0.59f},
       {{{0.235f, 0.190f}, 0.94f, 0.060f, 0.200f, 0.0160f},
        {{0.000f, 0.450f}, 0.50f, 0.042f, 0.170f, 0.0100f},
        {{0.470f, 0.450f}, 0.50f, 0.042f, 0.170f, 0.0100f}});
  fold(kit::kTrousers, {0.51f, 0.95f},
       {{{0.130f, 0.435f}, 0.47f, 0.036f, 0.170f, 0.0180f}, {{0.380f, 0.800f}, 0.47f, 0.050f, 0.170f, 0.0150f}});
}
