#pragma once

#include <array>

#include "ballplay/shot_base.hpp"

/// How the computer's batsmen go about it: what they try follows from the state of the match, how well it comes off
/// from their skill and the bowler's. What comes of a stroke is up to the ball and the field.
namespace Kova::Core::BattingSystem {

/// What a batsman means to do with a ball.
struct Intent {
  SHOT_TYPE kind = SHOT_TYPE::NONE;   // the strokes that he looks for
  float force = 1;                    // how much of it he uses
  std::array<float, 2> launch{0, 1};  // from where to where in the stroke's own angles
  float mistiming = 0;                // metres of the ball's way that he usually is late, or early, between equals
  bool isPlaced = false;              // between the fielders
};

Intent drawIntent();

/// How many metres of the ball's way he plays late, or early: a little finds the edge, a lot misses the ball.
float drawTimingError(const Intent& intent);

/// The overs run out, or the runs that a chase needs.
bool takesRiskyRuns();
/// How often they come back for a second run that is close: 1 is always.
float daring();
/// Seconds that the ball must still be away for him to run, after so many runs.
float timeForARun(int taken);
/// Seconds that he looks where the ball goes before he runs.
float hesitation();

}  // namespace Kova::Core::BattingSystem
