#pragma once

#include <array>
#include <vector>

#include "engine/single.hpp"

namespace engine {

/// The light that reaches one place from all sides, as spherical harmonics of the second order.
struct LightProbe {
  std::array<vec3, 9> coefficients{};

  /// What falls on a surface that faces this way.
  vec3 towards(vec3 normal) const;
};

/// Light that the surroundings throw back, known at the places of this object's children. It is added to the sky's.
class LightProbes : public Single<LightProbes> {
 public:
  /// That of the scene; null where it has none.
  static inline Ref<LightProbes>& active = instance;

  /// One for each child, in their order.
  std::vector<LightProbe> baked;

  /// A mixture in which the nearest count most.
  LightProbe at(vec3 place) const;
};

}  // namespace engine
