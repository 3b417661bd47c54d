#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "ballplay/batting/shot_base.hpp"
#include "engine/json.hpp"

namespace Kova::Core::BattingSystem {

/// The numbers of one stroke that a designer tunes, as a file holds them. Made from a stroke, it is still empty.
struct ShotParams {
  ShotParams() = default;
  explicit ShotParams(const ShotBase&) {}

  std::array<float, 3> shotSwipeDirection{};
  float ShotAngle = 0;
  float allowedDeltaXDeviation = 0;
  float allowedDeltaYDeviation = 0;
  float maxElevation = 0;
  float minElevation = 0;
  float maxForce = 0;
  float ShotSelectionMagnitude = 0;
  // One value each for a blocked, a driven and a lofted ball.
  std::array<float, 3> maxElevationNew{};
  std::array<float, 3> minElevationNew{};
  std::array<float, 3> maxForceNew{};
  std::vector<SHOT_TYPE> allowedShotTypes;
  FIELDS(shotSwipeDirection, ShotAngle, allowedDeltaXDeviation, allowedDeltaYDeviation, maxElevation, minElevation,
         maxForce, ShotSelectionMagnitude, maxElevationNew, minElevationNew, maxForceNew, allowedShotTypes)
};

/// The `ShotParams` of all strokes, by the strokes' names.
struct ShotParamsRoot {
  std::map<std::string, ShotParams> shotParams;
  FIELDS(shotParams)
};

namespace VectorMath {
inline engine::vec3 divideValues(engine::vec3 a, engine::vec3 b) { return a / b; }
}  // namespace VectorMath

}  // namespace Kova::Core::BattingSystem
