// Makes the pictures of the pitches, as seen from above: the clay with what is left of its grass, the marks of boots
// and balls, and the white lines. x and z are in metres, as on the ground.
#include <cmath>

#include "engine/random.hpp"
#include "paint.hpp"
#include "stadium.hpp"

using engine::clamp01;
using engine::vec2;
using engine::vec3;
using engine::vec4;

namespace {

constexpr vec2 kLow{-2.4f, -11.65f}, kHigh{2.4f, 14.35f};
constexpr float kHalfWidth = 1.525f, kMiddle = 1.35f, kHalfLength = 12.3f;
constexpr float kStriker = 11.4f, kBowler = -8.7f;  // where the stumps stand

struct Pitch {
  const char* name;
  vec3 clay, grass;
  float green;   // how much of it is grass
  float cracks;  // the width of the cracks
  float dust;
};
const Pitch kPitches[] = {
    {"Pitch/dry-pitch", {0.78f, 0.68f, 0.50f}, {0.62f, 0.62f, 0.34f}, 0.16f, 0.25f, 0.3f},
    {"Pitch/dusty-pitch", {0.78f, 0.63f, 0.45f}, {0.64f, 0.56f, 0.34f}, 0.05f, 0.8f, 0.9f},
    {"Pitch/green-pitch", {0.78f, 0.71f, 0.52f}, {0.57f, 0.62f, 0.36f}, 0.46f, 0.05f, 0.1f},
};

/// The places where boots and bats have worn the pitch: x, z, half width, half length, and how much.
constexpr float kWorn[][5] = {
    {-0.75f, -6.5f, 0.36f, 1.5f, 1.0f}, {0.75f, -6.4f, 0.3f, 1.3f, 0.75f},  // where a bowler's foot lands
    {-0.72f, 9.1f, 0.32f, 1.4f, 0.8f},  {0.72f, 9.2f, 0.34f, 1.5f, 0.95f},  //
    {-1.0f, -3.6f, 0.3f, 1.9f, 0.5f},   {1.0f, 6.3f, 0.3f, 1.9f, 0.5f},     // where he runs on
    {0.28f, 10.35f, 0.4f, 0.4f, 0.9f},  {-0.25f, 10.3f, 0.3f, 0.3f, 0.6f},  // where a batsman stands
    {0.2f, -7.6f, 0.3f, 0.3f, 0.6f},    {0.0f, 5.4f, 0.55f, 1.9f, 0.25f},   // where good balls bounce
};

/// The distance to the nearest crack, in metres. The cracks form cells like those of dried mud.
float crack(vec2 at, const Cloud& cloud) {
  const float size = 0.28f;
  at += (vec2(cloud(at * 6.0f), cloud(at * 6.0f + 31.0f)) - 0.5f) * 0.12f;
  const vec2 cell = glm::floor(at / size);
  float first = 9, second = 9;
  for (int y = -1; y <= 1; ++y)
    for (int x = -1; x <= 1; ++x) {
      const vec2 c = cell + vec2(x, y);
      const vec2 middle = (c + vec2(cloud(c * 7.7f + 3.0f), cloud(c * 9.1f + 57.0f))) * size;
      const float far = glm::distance(at, middle);
      if (far < first)
        second = first, first = far;
      else
        second = std::min(second, far);
    }
  return second - first;
}

void paint(const Pitch& pitch) {
  Canvas canvas(kLow, kHigh, 400, 1600);
  const Cloud cloud(pitch.name[6]);
  for (int y = 0; y < canvas.height(); ++y)
    for (int x = 0; x < canvas.width(); ++x) {
      const vec2 at = canvas.at(x, y);
      const float wide = cloud.rough(at * vec2(1.3f, 0.5f)), fine = cloud.rough(at * vec2(26.0f, 7.0f), 3);
      const float grain = cloud(at * 95.0f);
      vec3 color = pitch.clay * (0.84f + 0.2f * wide + 0.14f * fine + 0.06f * grain);

      // The grass lasts longer at the edges than where the ball bounces.
      const float aside = std::abs(at.x) / kHalfWidth;
      const float grass =
          clamp01(pitch.green * (0.7f + 0.9f * aside * aside) + (cloud.rough(at * vec2(3.1f, 0.7f)) - 0.5f) * 0.9f);
      color = glm::mix(color, pitch.grass * (0.85f + 0.3f * fine), grass * (0.35f + 0.65f * pitch.green));

      const float gap = crack(at, cloud) - 0.012f * pitch.cracks * cloud(at * 2.0f);
      color *= 1 - 0.38f * pitch.cracks * glm::smoothstep(0.016f, 0.0f, gap);
      const float dust = pitch.dust * glm::smoothstep(0.5f, 0.8f, cloud.rough(at * 1.7f + 40.0f));
      color = glm::mix(color, vec3(0.86f, 0.77f, 0.62f), dust * 0.5f);

      for (const auto& worn : kWorn) {
        const vec2 off = (at - vec2(worn[0], worn[1])) / vec2(worn[2], worn[3]);
        const float share = worn[4] * glm::smoothstep(1.15f, 0.2f, glm::length(off) + 0.9f * (fine - 0.5f));
        const vec3 earth = pitch.clay * vec3(0.66f, 0.60f, 0.54f) * (0.75f + 0.5f * cloud.rough(at * 21.0f));
        color = glm::mix(color, earth, share * 0.8f);
      }
      // Small marks of spikes and balls are all over the pitch.
      color *= 1 - 0.12f * glm::smoothstep(0.8f, 0.9f, cloud(at * vec2(11.0f, 4.0f) + 17.0f));
      const float rag = 0.16f * (cloud.rough(at * 2.6f) - 0.5f) + 0.12f * (fine - 0.5f);
      const float inside = std::min(kHalfWidth - std::abs(at.x), kHalfLength - std::abs(at.y - kMiddle)) + rag;
      canvas(x, y) = vec4(color, glm::smoothstep(-0.05f, 0.10f, inside));
    }

  const vec3 white{0.97f, 0.97f, 0.95f};
  const auto line = [&](vec2 from, vec2 to) { canvas.bar(from, to, white, cloud); };
  for (const float end : {1.0f, -1.0f}) {
    const float stumps = end > 0 ? kStriker : kBowler, popping = stumps - 1.22f * end;
    line({-1.83f, popping}, {1.83f, popping + 0.1f * end});
    line({-1.32f, stumps - 0.03f * end}, {1.32f, stumps + 0.06f * end});
    for (const float side : {-1.0f, 1.0f}) {
      line({side * 1.32f, popping}, {side * 1.38f, popping + 2.44f * end});
      line({side * 0.89f, popping}, {side * 0.93f, stumps});
    }
  }
  keep(pitch.name, canvas.texture(pitch.name));
}

}  // namespace

void addPitches(Jobs& jobs) {
  for (const Pitch& pitch : kPitches) jobs.push_back([&pitch] { paint(pitch); });
  jobs.push_back([] {
    engine::Mesh strip("ground/pitch");
    strip.addQuad({kLow.x, 0, kLow.y}, {kLow.x, 0, kHigh.y}, {kHigh.x, 0, kHigh.y}, {kHigh.x, 0, kLow.y});
    keep(strip.name, strip);
  });
}
