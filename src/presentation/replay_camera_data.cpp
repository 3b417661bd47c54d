#include "presentation/replay_camera_data.hpp"

namespace replay_views {

std::span<const ReplayCameraData> runUp() {
  static const ReplayCameraData views[] = {
      // Beside the umpire, with the bowler coming by.
      {.probabilityPercent = 45, .onlyFollowBowler = true, .bowlerFollowOffset = {5, 1.5f, -4}, .lookAtBowler = true},
      // From the pitch, against him.
      {.probabilityPercent = 35,
       .followPosition = true,
       .final = {0, 0, 0},
       .posOffset = {1.7f, 1.2f, 0},
       .lookAtBowler = true},
      // From behind, high up.
      {.probabilityPercent = 20,
       .followPosition = true,
       .final = {0, 0, -36},
       .posOffset = {0, 6, 0},
       .lookAtBowler = true},
  };
  return views;
}

std::span<const ReplayCameraData> bowled() {
  static const ReplayCameraData views[] = {
      // Low behind the stumps.
      {.probabilityPercent = 60,
       .onlyStatic = true,
       .staticPosition = {0.35f, 0.55f, 13.4f},
       .staticRotation = {-3, 188, 0},
       .shakeCam = true,
       .shakeMin = {-0.02f, 0.5f},
       .shakeMax = {0.02f, 0.5f}},
      // Beside them.
      {.probabilityPercent = 40, .onlyStatic = true, .staticPosition = {-3, 0.8f, 10.6f}, .staticRotation = {3, 78, 0}},
  };
  return views;
}

std::span<const ReplayCameraData> hit() {
  static const ReplayCameraData views[] = {
      // Beside the pitch, turning with the ball.
      {.probabilityPercent = 60,
       .followPosition = true,
       .final = {0, 0, 5.5f},
       .posOffset = {3.6f, 1.6f, 0},
       .lookAtBall = true},
      // With the ball, as far as the inner field goes.
      {.probabilityPercent = 40, .onlyFollowBall = true, .ballFollowOffset = {7, 4, 0}, .lookAtBall = true},
  };
  return views;
}

}  // namespace replay_views
