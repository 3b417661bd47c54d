#pragma once

#include "engine/object.hpp"

/// The ground on which a match is played.
class Stadium {
 public:
  static Stadium* instance;

  /// Metres from the origin.
  float BoundaryRadius = 75;
  /// Of the last six.
  float sixDistance = 0;

  bool isInBoundary(const engine::Object& ball) const {
    return glm::length(engine::vec2(ball.position().x, ball.position().z)) > BoundaryRadius;
  }
  void resetWalls() {}
};
inline Stadium* Stadium::instance = new Stadium;
