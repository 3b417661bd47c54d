#include "engine/graphics/light_probes.hpp"

#include <algorithm>

namespace engine {

ENGINE_COMPONENT(LightProbes)

vec3 LightProbe::towards(vec3 n) const {
  const std::array shares{
      1.0f, n.y, n.z, n.x, n.x * n.y, n.y * n.z, 3 * n.z * n.z - 1, n.x * n.z, n.x * n.x - n.y * n.y};
  vec3 sum{0};
  for (std::size_t k = 0; k < shares.size(); ++k) sum += coefficients[k] * shares[k];
  return glm::max(sum, 0.0f);
}

LightProbe LightProbes::at(vec3 place) const {
  LightProbe mixed;
  float all = 0;
  for (std::size_t i = 0; i < std::min(baked.size(), object.children().size()); ++i) {
    const vec3 away = object.children()[i]->position() - place;
    const float weight = 1 / (1 + glm::dot(away, away));
    all += weight;
    for (std::size_t k = 0; k < mixed.coefficients.size(); ++k)
      mixed.coefficients[k] = glm::mix(mixed.coefficients[k], baked[i].coefficients[k], weight / all);
  }
  return mixed;
}

}  // namespace engine
