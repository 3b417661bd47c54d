// The body of a man of 1.80 m in cricket clothes. Sections: along the limb, half width, half depth, forward; metres.
#include <cmath>
#include <numbers>

#include "figure.hpp"
#include "teams/kit_layout.hpp"

using namespace clay;
using engine::clamp01;
using engine::unit;
using J = Joint;

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

struct Cut {
  const char* name;
  float loose;   // metres that the trunk of the shirt stands off
  float hem;     // its height
  float sleeve;  // where along the arm it ends; the elbow is at 0.30, the wrist at 0.56
  float collar;  // its height
};
constexpr Cut kCuts[] = {
    {"M_01", 0.000f, 0.850f, 0.215f, 0.030f},  {"M_02", 0.010f, 0.835f, 0.235f, 0.028f},
    {"M_03", -0.006f, 0.860f, 0.190f, 0.026f}, {"M_04", 0.005f, 0.845f, 0.225f, 0.034f},
    {"M_05", 0.000f, 0.850f, 0.535f, 0.030f},  {"M_06", 0.010f, 0.835f, 0.545f, 0.028f},
    {"M_07", -0.006f, 0.860f, 0.525f, 0.026f}, {"M_08", 0.005f, 0.845f, 0.540f, 0.034f},
};

/// Creases that run across a limb and fade towards its ends.
float creases(float along, float around, float from, float to, float step) {
  const float t = clamp01((along - from) / (to - from));
  const float wave = std::sin(along / step * 2 * kPi + 1.3f * std::sin(around * 2) + around * 0.7f);
  return wave * 4 * t * (1 - t);
}

/// Along an arm from the shoulder joint, and round it.
vec2 onArm(vec3 p, float side) {
  const vec3 shoulder = Model::place(sided(side, J::armR, J::armL));
  const vec3 down = Model::turned(sided(side, J::armR, J::armL), {0, -1, 0});
  const vec3 out = Model::turned(sided(side, J::armR, J::armL), {side, 0, 0});
  return {glm::dot(p - shoulder, down), std::atan2(p.z, glm::dot(p - shoulder, out))};
}

Clay shirtClay(const Cut& cut) {
  const float l = cut.loose;
  Clay shirt;
  shirt.limb({0, 0, 0}, {0, 2, 0},
             {{0.80f, 0.212f + l, 0.158f + l, -0.008f},
              {0.95f, 0.198f + l, 0.148f + l, -0.008f},
              {1.06f, 0.174f + l, 0.132f + l, 0.000f},
              {1.20f, 0.176f + l, 0.132f + l, 0.004f},
              {1.31f, 0.186f + l * 0.5f, 0.138f + l * 0.4f, 0.008f},
              {1.38f, 0.172f, 0.120f, 0.004f},
              {1.43f, 0.136f, 0.094f, -0.004f},
              {1.475f, 0.088f, 0.078f, -0.004f},
              {1.505f, 0.066f, 0.068f, 0.002f}});
  shirt.bothSides([&](Clay& clay, float side) {
    const vec3 shoulder = Model::place(sided(side, J::armR, J::armL)),
               elbow = Model::place(sided(side, J::forearmR, J::forearmL));
    const bool isLong = cut.sleeve > 0.3f;
    const std::vector<Section> shortSleeve = {{-0.03f, 0.028f, 0.048f},
                                              {0.03f, 0.044f, 0.060f},
                                              {0.09f, 0.056f, 0.066f},
                                              {0.24f, 0.060f + l * 0.5f, 0.068f + l * 0.5f}};
    const std::vector<Section> longSleeve = {{-0.03f, 0.028f, 0.048f}, {0.03f, 0.044f, 0.060f}, {0.12f, 0.055f, 0.062f},
                                             {0.30f, 0.049f, 0.052f},  {0.42f, 0.046f, 0.048f}, {0.52f, 0.037f, 0.038f},
                                             {0.56f, 0.036f, 0.037f}};
    clay.stick({0.045f * side, 1.462f, -0.012f}, shoulder + vec3(-0.012f * side, 0.004f, -0.004f), 0.050f, 0.034f,
               0.03f);
    clay.limb(shoulder, elbow, isLong ? longSleeve : shortSleeve, 0.05f);
  });
  shirt.grow([=](vec3 p) {
    // Cloth hangs from the chest and gathers at the waist; sleeves crease at the elbow and under the arm.
    const float around = std::atan2(p.x, p.z);
    const vec2 arm = onArm(p, p.x > 0 ? 1.0f : -1.0f);
    if (std::abs(p.x) > 0.17f && arm.x > 0.02f && p.y > 1.0f)
      return 0.0028f * creases(arm.x, arm.y, 0.04f, 0.30f, 0.075f) +
             0.0034f * creases(arm.x, arm.y, 0.24f, 0.52f, 0.055f);
    const float low = clamp01((1.30f - p.y) / 0.35f);
    return 0.0045f * low * std::sin(around * 9 + std::sin(p.y * 14) * 1.4f) +
           0.003f * creases(p.y, around * 1.5f, 0.94f, 1.2f, 0.085f);
  });
  // The collar stands up round the neck.
  Clay collar;
  collar.limb({0, 0, 0}, {0, 2, 0}, {{1.48f, 0.071f, 0.071f, 0.002f}, {1.50f + cut.collar, 0.068f, 0.071f, 0.008f}}, 0);
  shirt.add([collar](vec3 p) { return collar(p); }, 0.012f);
  shirt.cut({0, cut.hem, 0}, {0, -1, 0});
  shirt.cut({0, 1.50f + cut.collar, 0}, {0, 1, -0.25f});
  return shirt;
}

/// What closes a hem, a cuff or a collar sinks in, so that the limb seems to come out of it.
void hollow(Mesh& mesh, vec3 end, vec3 outwards, float radius, float deep) {
  for (std::size_t i = 0; i < mesh.positions.size(); ++i) {
    const vec3 off = mesh.positions[i] - end;
    if (glm::length(off) > radius || glm::dot(off, outwards) < -0.006f) continue;
    if (glm::dot(mesh.normals[i], outwards) < 0.75f) continue;
    mesh.positions[i] -= outwards * deep;
    mesh.colors[i].a = 30;
  }
}

void bakeShirt(const Cut& cut, const char* detail, int triangles) {
  Clay clay = shirtClay(cut);
  const float reach = 0.22f + cut.sleeve;
  vec3 cuff[2];
  for (int i = 0; i < 2; ++i) {
    const float side = i ? -1.0f : 1.0f;
    const vec3 shoulder = Model::place(sided(side, J::armR, J::armL));
    const vec3 down = Model::turned(sided(side, J::armR, J::armL), {0, -1, 0});
    cuff[i] = shoulder + down * cut.sleeve;
  }
  // Cuts the sleeves off without touching the trunk.
  Clay whole;
  whole.add([&](vec3 p) {
    const float side = p.x > 0 ? 1.0f : -1.0f;
    const vec3 down = Model::turned(sided(side, J::armR, J::armL), {0, -1, 0});
    const float past = glm::dot(p - cuff[side > 0 ? 0 : 1], down);
    return std::abs(p.x) > 0.2f ? std::max(clay(p), past) : clay(p);
  });
  Mesh mesh = polygons(whole, {-reach - 0.1f, 0.82f, -0.2f}, {reach + 0.1f, 1.55f, 0.2f}, 0.012f, triangles);
  shadeCorners(mesh, whole);
  for (int i = 0; i < 2; ++i) {
    const Joint arm = i ? J::armL : J::armR;
    hollow(mesh, cuff[i], Model::turned(arm, {0, -1, 0}), 0.1f, 0.05f);
  }
  hollow(mesh, {0, cut.hem, 0}, {0, -1, 0}, 0.25f, 0.05f);
  hollow(mesh, {0, 1.50f + cut.collar, 0}, unit(vec3(0, 1, -0.25f)), 0.09f, 0.03f);

  enum { front, back, sleeve, collar };
  unwrap(
      mesh,
      [&](vec3 p, vec3) {
        const vec2 arm = onArm(p, p.x > 0 ? 1.0f : -1.0f);
        if (std::abs(p.x) > 0.165f && arm.x > 0.015f && p.y > 0.9f && arm.x > (0.30f - std::abs(p.x)) * 0.3f)
          return int{sleeve};
        if (p.y > 1.482f && std::abs(p.x) < 0.09f) return int{collar};
        return int{p.z > 0 ? front : back};
      },
      [&](int patch, vec3 p) {
        const auto in = [](const kit::Area& area, float u, float v) {
          return vec2(area.left + area.width * std::clamp(u, 0.006f, 0.994f),
                      area.bottom + area.height * std::clamp(v, 0.006f, 0.994f));
        };
        if (patch == sleeve) {
          const vec2 arm = onArm(p, p.x > 0 ? 1.0f : -1.0f);
          return in(kit::kSleeve, 0.5f + arm.y / (2 * kPi), 1 - arm.x / cut.sleeve);
        }
        if (patch == collar) return in(kit::kCollar, 0.5f + std::atan2(p.x, p.z) / (2 * kPi), (p.y - 1.48f) / 0.05f);
        // By length round the trunk, so that letters keep their shape.
        const float angle = std::atan2(p.x / 0.19f, std::abs(p.z) / 0.14f) / kPi;
        const float up = (p.y - cut.hem) / (1.47f - cut.hem);
        return in(patch == front ? kit::kFront : kit::kBack, patch == front ? 0.5f - angle : 0.5f + angle, up);
      });
  tie(mesh, {J::hips, J::spine, J::chest, J::neck, J::collarR, J::collarL, J::armR, J::armL, J::forearmR, J::forearmL});
  keep(std::string("shirts/") + cut.name + detail, mesh);
}

void bakeTrousers() {
  Clay clay;
  clay.limb({0, 0, 0}, {0, 2, 0},
            {{0.84f, 0.150f, 0.118f, -0.012f}, {0.92f, 0.168f, 0.126f, -0.012f}, {1.05f, 0.148f, 0.108f, 0}});
  clay.bothSides([](Clay& c, float side) {
    const vec3 hip = Model::place(sided(side, J::thighR, J::thighL)),
               knee = Model::place(sided(side, J::shinR, J::shinL));
    c.limb(hip, knee,
           {{-0.02f, 0.088f, 0.110f, -0.008f},
            {0.10f, 0.096f, 0.108f, -0.004f},
            {0.26f, 0.086f, 0.092f, 0.004f},
            {0.44f, 0.072f, 0.076f, 0.004f},
            {0.60f, 0.072f, 0.078f, -0.008f},
            {0.76f, 0.070f, 0.078f, -0.004f},
            {0.845f, 0.073f, 0.086f, 0.004f}},
           0.03f);
  });
  const auto onLeg = [](vec3 p) {
    const float side = p.x > 0 ? 1.0f : -1.0f;
    const Joint thigh = sided(side, J::thighR, J::thighL);
    const vec3 off = p - Model::place(thigh);
    return vec2(glm::dot(off, Model::turned(thigh, {0, -1, 0})),
                std::atan2(off.z, glm::dot(off, Model::turned(thigh, {side, 0, 0}))));
  };
  clay.grow([&](vec3 p) {
    const vec2 leg = onLeg(p);
    return 0.0035f * creases(leg.x, leg.y, 0.34f, 0.60f, 0.06f) +
           0.0045f * creases(leg.x, leg.y, 0.66f, 0.90f, 0.055f) + 0.002f * std::sin(leg.y * 4) * clamp01(leg.x * 3) +
           0.003f * creases(leg.x, leg.y + 0.8f, -0.02f, 0.16f, 0.05f);
  });
  clay.cut({0, 1.045f, 0}, {0, 1, 0});
  Mesh mesh = polygons(clay, {-0.28f, 0.03f, -0.2f}, {0.28f, 1.08f, 0.2f}, 0.012f, 1800);
  shadeCorners(mesh, clay);
  for (const Joint shin : {J::shinR, J::shinL})
    hollow(mesh, Model::place(shin) + Model::turned(shin, {0, -0.405f, 0}), Model::turned(shin, {0, -1, 0}), 0.11f,
           0.06f);
  unwrap(
      mesh, [](vec3 p, vec3) { return p.x > 0 ? 1 : 0; },
      [&](int right, vec3 p) {
        const float side = right ? 1.0f : -1.0f;
        p.x = side * std::max(0.001f, p.x * side);
        const vec2 leg = onLeg(p);
        const kit::Area& area = kit::kTrousers;
        return vec2(area.left + area.width * std::clamp(0.5f + leg.y / (2 * kPi), 0.004f, 0.996f),
                    area.bottom + area.height * std::clamp(1 - (leg.x + 0.1f) / 0.95f, 0.004f, 0.996f));
      });
  tie(mesh, {J::hips, J::spine, J::thighR, J::thighL, J::shinR, J::shinL});
  keep("body/trousers", mesh);
}

void bakeArms() {
  Mesh both;
  for (const float side : {1.0f, -1.0f}) {
    const Clay arm = nakedArm(side);
    const vec3 shoulder = Model::place(sided(side, J::armR, J::armL)),
               wrist = Model::place(sided(side, J::handR, J::handL));
    Mesh mesh = polygons(arm, glm::min(shoulder, wrist) - 0.07f, glm::max(shoulder, wrist) + 0.07f, 0.009f, 350);
    shadeCorners(mesh, arm);
    mesh.uvs.assign(mesh.positions.size(), vec2(0.5f));
    both.append(mesh);
  }
  tie(both, {J::armR, J::armL, J::forearmR, J::forearmL, J::handR, J::handL});
  keep("body/arms", both);
}

/// A hand that holds something round, such as a ball or a bat. The palm looks to the body, the thumb forwards.
void bakeHands() {
  Mesh both;
  for (const float side : {1.0f, -1.0f}) {
    const Joint hand = sided(side, J::handR, J::handL);
    const vec3 rest = engine::rest(hand).position;
    // x: away from the palm; y: down the hand; z: towards the thumb.
    const auto at = [&](float x, float y, float z) { return Model::point(hand, rest + vec3(x * side, -y, z)); };
    Clay clay;
    clay.limb(at(0, 0, 0), at(0, 0.1f, 0),
              {{-0.03f, 0.021f, 0.026f}, {0.015f, 0.019f, 0.031f}, {0.05f, 0.016f, 0.040f}, {0.088f, 0.014f, 0.040f}},
              0.01f, Model::turned(hand, {0, 0, 1}));
    constexpr float kLength[] = {0.86f, 0.97f, 1.0f, 0.94f};  // little finger first
    for (int i = 0; i < 4; ++i) {
      const float z = -0.030f + 0.0198f * static_cast<float>(i), l = kLength[i];
      const vec3 knuckle = at(0.004f, 0.086f, z), middle = at(-0.006f, 0.086f + 0.040f * l, z * 0.96f);
      const vec3 tip = at(-0.028f, 0.086f + 0.054f * l, z * 0.94f), end = at(-0.044f, 0.086f + 0.042f * l, z * 0.93f);
      clay.stick(knuckle, middle, 0.0100f, 0.0094f, 0.006f)
          .stick(middle, tip, 0.0094f, 0.0086f, 0.003f)
          .stick(tip, end, 0.0086f, 0.0074f, 0.003f);
    }
    clay.stick(at(-0.004f, 0.022f, 0.024f), at(-0.018f, 0.058f, 0.045f), 0.0145f, 0.0115f, 0.012f);
    clay.stick(at(-0.018f, 0.058f, 0.045f), at(-0.034f, 0.086f, 0.040f), 0.0112f, 0.0088f, 0.004f);
    Mesh mesh = polygons(clay, at(0, 0.06f, 0) - 0.13f, at(0, 0.06f, 0) + 0.13f, 0.004f, 500);
    shadeCorners(mesh, clay, 0.05f);
    mesh.uvs.assign(mesh.positions.size(), vec2(0.5f));
    both.append(mesh);
  }
  tie(both, {J::forearmR, J::forearmL, J::handR, J::handL, J::fingersR, J::fingersL});
  keep("body/hands", both);
}

void bakeShoes() {
  Mesh both;
  for (const float side : {1.0f, -1.0f}) {
    const Joint foot = sided(side, J::footR, J::footL);
    const vec3 rest = engine::rest(foot).position;
    const auto at = [&](float x, float y, float z) { return Model::point(foot, vec3(rest.x + x * side, y, z)); };
    Clay clay;
    clay.limb(at(0, 0.052f, -0.08f), at(0.004f, 0.036f, 0.22f),
              {{0.00f, 0.022f, 0.034f},
               {0.03f, 0.036f, 0.052f},
               {0.10f, 0.037f, 0.056f},
               {0.17f, 0.045f, 0.045f},
               {0.24f, 0.047f, 0.034f},
               {0.29f, 0.030f, 0.022f}},
              0.01f, Model::turned(foot, {0, 1, 0}));
    clay.limb(at(0, 0.05f, -0.018f), at(0, 0.15f, -0.018f), {{0, 0.036f, 0.046f}, {0.075f, 0.036f, 0.044f}}, 0.03f);
    // The sole is wider than the shoe.
    clay.limb(at(0, 0.01f, -0.082f), at(0.004f, 0.01f, 0.22f),
              {{0.0f, 0.024f, 0.012f},
               {0.04f, 0.037f, 0.013f},
               {0.13f, 0.037f, 0.012f},
               {0.22f, 0.049f, 0.013f},
               {0.30f, 0.028f, 0.012f}},
              0.004f, Model::turned(foot, {0, 1, 0}));
    clay.cut(at(0, 0, 0), Model::turned(foot, {0, -1, 0}));
    Mesh mesh = polygons(clay, at(0, 0.06f, 0.07f) - vec3(0.1f, 0.09f, 0.18f),
                         at(0, 0.06f, 0.07f) + vec3(0.1f, 0.11f, 0.18f), 0.006f, 350);
    shadeCorners(mesh, clay, 0.05f);
    unwrap(
        mesh, [](vec3, vec3) { return 0; },
        [&](int, vec3 p) {
          const vec3 off = p - at(0, 0, 0);
          const kit::Area& area = kit::kShoes;
          return vec2(area.left + area.width * std::clamp(0.5f + off.z * 1.3f, 0.01f, 0.99f),
                      area.bottom + area.height * std::clamp(off.y / 0.13f, 0.01f, 0.99f));
        });
    both.append(mesh);
  }
  tie(both, {J::shinR, J::shinL, J::footR, J::footL, J::toesR, J::toesL});
  keep("body/shoes", both);
}

void bakeNeck() {
  const Clay clay = nakedNeck();
  Mesh mesh = polygons(clay, {-0.16f, 1.40f, -0.13f}, {0.16f, 1.575f, 0.13f}, 0.009f, 200);
  shadeCorners(mesh, clay, 0.06f);
  mesh.uvs.assign(mesh.positions.size(), vec2(0.5f, 0.02f));
  tie(mesh, {J::chest, J::neck, J::head, J::collarR, J::collarL});
  keep("body/neck", mesh);
}

}  // namespace

Clay nakedNeck() {
  Clay clay;
  clay.limb({0, 0, 0}, {0, 2, 0},
            {{1.38f, 0.115f, 0.070f, -0.006f},
             {1.43f, 0.092f, 0.066f, -0.006f},
             {1.47f, 0.068f, 0.066f, -0.004f},
             {1.51f, 0.061f, 0.063f, 0.000f},
             {1.57f, 0.060f, 0.064f, 0.002f},
             {1.62f, 0.058f, 0.062f, -0.002f}});
  clay.ball({0, 1.525f, 0.056f}, {0.010f, 0.016f, 0.010f}, 0.02f);
  return clay;
}

Clay nakedArm(float side) {
  const vec3 shoulder = Model::place(sided(side, J::armR, J::armL)),
             elbow = Model::place(sided(side, J::forearmR, J::forearmL));
  Clay clay;
  clay.limb(shoulder, elbow,
            {{0.09f, 0.043f, 0.050f, 0.002f},
             {0.17f, 0.042f, 0.049f, 0.004f},
             {0.26f, 0.037f, 0.040f, 0.000f},
             {0.31f, 0.038f, 0.039f, -0.002f},
             {0.37f, 0.042f, 0.040f, 0.002f},
             {0.45f, 0.034f, 0.033f, 0.002f},
             {0.53f, 0.024f, 0.028f, 0.000f},
             {0.575f, 0.021f, 0.027f, 0.000f}});
  return clay;
}

void addBody(Jobs& jobs) {
  for (const Cut& cut : kCuts) {
    jobs.push_back([&cut] { bakeShirt(cut, "_L0", 2400); });
    jobs.push_back([&cut] { bakeShirt(cut, "_L1", 700); });
  }
  jobs.insert(jobs.end(), {bakeTrousers, bakeArms, bakeHands, bakeShoes, bakeNeck});
}
