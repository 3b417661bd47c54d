#include "teams/look/own_features.hpp"

#include <array>

#include "engine/animation/anim_name.hpp"
#include "engine/random.hpp"

namespace {

using engine::vec3;

// On a figure in the resting pose.
constexpr std::array kFeatures = {
    FacePull{{0.000f, 1.569f, 0.052f}, {0.095f, 0.044f, 0.105f}, {0, -0.0110f, 0}},         // a long or a short face
    FacePull{{0.052f, 1.585f, 0.016f}, {0.038f, 0.046f, 0.063f}, {0.0050f, -0.0015f, 0}},   // a broad jaw
    FacePull{{0.000f, 1.556f, 0.092f}, {0.040f, 0.024f, 0.042f}, {0, -0.0020f, 0.0045f}},   // a strong chin
    FacePull{{0.048f, 1.613f, 0.052f}, {0.021f, 0.021f, 0.031f}, {-0.0050f, 0, -0.0030f}},  // hollow or round cheeks
    FacePull{{0.028f, 1.593f, 0.089f}, {0.017f, 0.015f, 0.031f}, {0.0042f, 0, 0}},          // a wide mouth
    FacePull{{0.000f, 1.626f, 0.125f}, {0.023f, 0.023f, 0.027f}, {0, -0.0035f, 0.0040f}},   // a long nose
    FacePull{{0.000f, 1.628f, 0.125f}, {0.017f, 0.012f, 0.019f}, {0, 0.0040f, 0}},         // one that points up or down
    FacePull{{0.000f, 1.638f, 0.121f}, {0.027f, 0.019f, 0.031f}, {0.0026f, 0, 0}},         // one that was once broken
    FacePull{{0.027f, 1.689f, 0.099f}, {0.034f, 0.015f, 0.031f}, {0, -0.0016f, 0.0026f}},  // a heavy brow
    FacePull{{0.000f, 1.735f, 0.089f}, {0.058f, 0.029f, 0.047f}, {0, 0, 0.0030f}},         // a steep forehead
    FacePull{{0.084f, 1.655f, -0.013f}, {0.011f, 0.042f, 0.027f}, {0.0040f, 0, -0.0015f}},  // ears that stick out
};
using Strengths = std::array<float, kFeatures.size()>;

vec3 moved(vec3 p, const Strengths& strengths) {
  vec3 way{0};
  for (std::size_t i = 0; i < kFeatures.size(); ++i) way += kFeatures[i].wayOf(p) * strengths[i];
  return p + way;
}

engine::MeshPtr moved(const engine::Mesh& mesh, const Strengths& strengths) {
  const auto own = std::make_shared<engine::Mesh>(mesh);
  for (vec3& p : own->positions) p = moved(p, strengths);
  for (auto& simpler : own->simpler) simpler = moved(*simpler, strengths);
  own->changed();
  return own;
}

}  // namespace

engine::MeshPtr withOwnFeatures(const engine::MeshPtr& head, std::string_view man) {
  if (!head) return head;
  engine::Random lot(static_cast<std::uint32_t>(engine::animHash(man)));
  Strengths strengths;
  for (float& strength : strengths) strength = lot.range(-1.0f, 1.0f);
  return moved(*head, strengths);
}
