#pragma once

#include <span>

#include "engine/maths.hpp"

/// One way to film a replay. Offsets lead away from the side to which the ball was hit, before the batsman's face, or
/// to where the bowler passes the stumps.
struct ReplayCameraData {
  /// How often it is taken; those of one list add up to 100.
  int probabilityPercent = 50;
  float lens = 60;  // vertical, in degrees

  // Stands still.
  bool onlyStatic = false;
  engine::vec3 staticPosition{0}, staticRotation{0};
  bool shakeCam = false;  // once, when the ball comes close
  engine::vec2 shakeMin{0, 0.3f}, shakeMax{-0.5f, 0.5f};

  // Or keeps with the ball, with the bowler, or goes to a place.
  bool onlyFollowBall = false;
  engine::vec3 ballFollowOffset{0};
  bool onlyFollowBowler = false;
  engine::vec3 bowlerFollowOffset{0};
  bool followPosition = false;
  engine::vec3 final{0}, posOffset{0};
  engine::vec3 cameraPositionClamps{25, 10, 25};

  // And looks.
  bool lookAtBall = false;
  bool lookAtBowler = false;
  bool lookAtBatsman = false;
  /// From inside the rope at those to whom the ball came.
  bool lookAtCrowd = false;
  /// Close to where the ball is caught or the wicket broken: `posOffset` is aside, up, and back to the middle.
  bool lookAtSpot = false;
};

/// By what the replayed frame shows.
namespace replay_views {
std::span<const ReplayCameraData> runUp();
std::span<const ReplayCameraData> bowled();
std::span<const ReplayCameraData> stroke();
std::span<const ReplayCameraData> flight();
std::span<const ReplayCameraData> crowd();
std::span<const ReplayCameraData> edge();
std::span<const ReplayCameraData> taken();
std::span<const ReplayCameraData> runOut();
std::span<const ReplayCameraData> home();
std::span<const ReplayCameraData> legBefore();
}  // namespace replay_views
