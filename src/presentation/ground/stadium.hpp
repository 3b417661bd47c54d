#pragma once

#include <vector>

#include "engine/single.hpp"
#include "match/match_conditions.hpp"
#include "presentation/ground/stadium_info.hpp"

class Wall;

/// On what and when a match is played.
struct StadiumConditions {
  PitchType pitchType;
  MatchTime matchTime;
  StadiumInfo stadiumName;
};

/// The ground on which a match is played: it knows where the boundary is, and what the ball does there.
class Stadium : public engine::Single<Stadium> {
 public:
  /// Metres.
  float BoundaryRadius = 75;
  engine::Object& boundaryCenterTransform = anchor("boundaryCenter");
  std::vector<Wall*> boundingWalls;
  /// The ball has hit the rope on this delivery.
  bool justHitRope = false;
  /// From the bat to the ball, while it is inside.
  float sixDistance = 0;
  StadiumConditions conditions;

  /// A ball that a fielder holds is still in play beyond the rope, and so is one that flies over it.
  bool isInBoundary(const engine::Object& ball);
  /// A ball that crosses the rope lower than that is thrown back by it.
  bool ropeCollisionCheck(const engine::Object& ball);
  void resetWalls();

 private:
  void wake() override;
  bool hasReachedBoundary(engine::vec3 ball);

  float sqrBoundaryRadius = 0;
  engine::vec2 boundaryCenter{0};
};
