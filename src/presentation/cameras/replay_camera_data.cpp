#include "presentation/cameras/replay_camera_data.hpp"

namespace replay_views {

std::span<const ReplayCameraData> runUp() {
  static const ReplayCameraData views[] = {
      // His face, over the batsman's head.
      {.probabilityPercent = 45,
       .lens = 3.2f,
       .followPosition = true,
       .final = {0, 0, 100},
       .posOffset = {0, 18, 0},
       .lookAtBowler = true},
      // From the side.
      {.probabilityPercent = 35,
       .lens = 4,
       .followPosition = true,
       .final = {0, 0, 6},
       .posOffset = {103, 14, 0},
       .lookAtBowler = true},
      // From the grass beside the umpire.
      {.probabilityPercent = 20,
       .lens = 38,
       .onlyFollowBowler = true,
       .bowlerFollowOffset = {5, 1.5f, -4},
       .lookAtBowler = true},
  };
  return views;
}

std::span<const ReplayCameraData> bowled() {
  static const ReplayCameraData views[] = {
      // Right behind the stumps, which fall towards it.
      {.probabilityPercent = 55,
       .lens = 70,
       .onlyStatic = true,
       .staticPosition = {0.05f, 0.5f, 12.15f},
       .staticRotation = {3, 181, 0},
       .shakeCam = true,
       .shakeMin = {-0.03f, 0.46f},
       .shakeMax = {0.03f, 0.5f}},
      // From the rope, past the umpire at square leg.
      {.probabilityPercent = 45,
       .lens = 2.6f,
       .onlyStatic = true,
       .staticPosition = {78, 3.5f, 34},
       .staticRotation = {1.9f, -106.2f, 0}},
  };
  return views;
}

std::span<const ReplayCameraData> hit() {
  static const ReplayCameraData views[] = {
      // From behind the bowler.
      {.probabilityPercent = 45,
       .lens = 5,
       .followPosition = true,
       .final = {0, 0, -100},
       .posOffset = {0, 18, 0},
       .lookAtBall = true},
      // From the side, across the pitch.
      {.probabilityPercent = 35,
       .lens = 5,
       .followPosition = true,
       .final = {0, 0, 6},
       .posOffset = {103, 14, 0},
       .lookAtBall = true},
      // On its cable, as far as that leads.
      {.probabilityPercent = 20,
       .lens = 30,
       .onlyFollowBall = true,
       .ballFollowOffset = {22, 7, 0},
       .lookAtBall = true},
  };
  return views;
}

}  // namespace replay_views
