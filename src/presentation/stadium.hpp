#pragma once

#include "engine/object.hpp"
#include "match/match.hpp"

/// The ground on which a match is played: its pitch and its boundary.
class Stadium {
 public:
  static Stadium* instance;

  struct Conditions {
    PitchType pitchType = PitchType::DRY;
  };
  Conditions conditions;
  /// Metres from the origin.
  float BoundaryRadius = 75;

  bool isInBoundary(const engine::Object& ball) const {
    return glm::length(engine::vec2(ball.position().x, ball.position().z)) > BoundaryRadius;
  }
  void resetWalls() {}
};
inline Stadium* Stadium::instance = new Stadium;
