#pragma once

namespace Kova::Core::Common {
class PlayerInfo;
}

/// How the computer's batsmen go about it, by the kind of match and the over in play: a Test is survived, the last
/// overs of a short match are slogged. What comes of a stroke is up to the ball and the field.
namespace Kova::Core::BattingSystem {

/// What a batsman means to do with a ball, beside what his stroke would do by itself.
struct Intent {
  float force = 1;    // a factor
  float launch = 0;   // degrees off the ground
  float resolve = 0;  // how much of the way from the stroke's own launch he brings the ball there
};

Intent drawIntent();

/// How many metres of the ball's way he plays late, or early: a little finds the edge, a lot misses the ball.
float drawTimingError(const Common::PlayerInfo& batsman);

}  // namespace Kova::Core::BattingSystem
