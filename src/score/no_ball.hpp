#pragma once

#include "score/ball_char.hpp"

/// Decides whether a ball is a no-ball. By the game's own rule it is one if the bowler wants it faster than he can
/// bowl: nobody oversteps here. Both speeds are in the same unit. A ball may also be `given` as a no-ball: the player
/// has earned it as a free hit or stopped the speed bar in the red, or the other device of a realtime match has bowled
/// it.
constexpr bool isNoBall(float wantedSpeed, float fastest, bool given = false) { return given || wantedSpeed > fastest; }

/// Calls a ball wide once it has passed the batsman. One that was a no-ball, too, is only a wide from then on.
inline void callWide(Kova::Core::Common::BallChar& ball) {
  ball.isWideBall = true;
  ball.isNoBall = false;
}
