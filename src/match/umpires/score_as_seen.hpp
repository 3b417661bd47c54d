#pragma once

#include <functional>

/// Writes a boundary into the scorers' books for as long as this exists: the total, the over, and the figures of
/// batsman and bowler. Everybody has seen the ball cross the rope, but it is only scored once the umpire has signalled
/// it. Screens that tell the score meanwhile read it under this.
class ScoreAsSeen {
 public:
  ScoreAsSeen();
  ScoreAsSeen(const ScoreAsSeen&) = delete;
  ~ScoreAsSeen();

 private:
  std::function<void()> putBack;
};
