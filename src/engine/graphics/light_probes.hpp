#pragma once

#include <array>
#include <vector>

#include "engine/single.hpp"

namespace engine {

/// The light that reaches one place from all sides, as spherical harmonics of the second order.
struct LightProbe {
  std::array<vec3, 9> coefficients{};

  /// The light that falls on a surface with this normal.
  vec3 towards(vec3 normal) const;
};

/// Light that the surroundings throw back, measured at the places of this object's children. It is added to the light
/// of the sky.
class LightProbes : public Single<LightProbes> {
 public:
  /// The one of the present scene; null if it has none.
  static inline Ref<LightProbes>& active = instance;

  /// One probe for each child, in their order.
  std::vector<LightProbe> baked;

  /// The light at any place: a mixture of the probes, in which the nearest count most.
  LightProbe at(vec3 place) const;
};

}  // namespace engine
