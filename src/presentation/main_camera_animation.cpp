#include "presentation/main_camera_animation.hpp"

#include <algorithm>

#include "ballplay/ball_information_holder.hpp"
#include "ballplay/bowler_manager.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/time.hpp"
#include "engine/ui/read.hpp"
#include "fielding/field_manager.hpp"
#include "fielding/player.hpp"
#include "fielding/wicket_keeper_manager.hpp"
#include "match/ball_char.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/player_data.hpp"
#include "match/std_positions.hpp"
#include "match/team.hpp"
#include "teams/player_info.hpp"

using engine::clamp01;
using engine::lerp;
using engine::vec3;

// After everything that it looks at has moved.
ENGINE_COMPONENT(MainCameraAnimation, order(900))

engine::Ref<MainCameraAnimation> MainCameraAnimation::instance;

namespace {

/// A view by the bowler's type: the bowler's mark at the lower edge, the striker in the upper half.
struct BowlerView {
  float fieldOfView;
  vec3 position, lookAt;
  bowlingCameraConfiguration zoom;
};
// clang-format off
//                          lens   from            towards        seconds start lens speed least most always over height
constexpr BowlerView kFast  {8.0f, {0, 18, -100}, {0, 0, -9.5f},  {12,    0,    5,   0.05f, 5,   8,    true,  5, -0.85f}};
constexpr BowlerView kMedium{7.3f, {0, 18, -100}, {0, 0, -6.5f},  {9,     0,    5,   0.05f, 5,   7.3f, true,  5, -0.85f}};
constexpr BowlerView kSpin  {7.0f, {0, 18, -100}, {0, 0, -3.0f},  {3,     0,    5,   0.05f, 5,   7,    true,  5, -0.85f}};
// clang-format on

const BowlerView& viewOfBowler() {
  const Player* bowler = Match::mmd->currentInnings->bowlingTeam->currentBowler;
  if (!bowler) return kMedium;
  const auto& ability = *bowler->data->info->bowlerAbility;
  return ability.isFastBowler ? kFast : ability.isSpinBowler ? kSpin : kMedium;
}

const BallInformationHolder& theBall() { return *BallInformationHolder::ballInfo; }

/// A share of the turn towards a point.
engine::quat towards(const engine::Object& camera, vec3 point, float share) {
  const engine::quat there = engine::lookRotation(point - camera.position());
  const bool isFarWay = glm::dot(camera.rotation(), there) < 0;
  return glm::normalize(glm::lerp(camera.rotation(), isFarWay ? -there : there, clamp01(share)));
}

}  // namespace

engine::Camera& MainCameraAnimation::findCamera() const { return object.component<engine::Camera>(); }

void MainCameraAnimation::configure(const engine::Attributes& attributes) {
  const engine::ui::Reader read{attributes};
  read.number("height", offset.y);
  read.number("behind", offset.z);
  read.number("moves", smoothTime);
  read.number("turns", rotationLerpVar);
}

void MainCameraAnimation::startAnimation() {
  isPlaying = true;
  run(halt(), engine::WhenHidden::goesOn);
}

engine::Routine MainCameraAnimation::halt() {
  co_await engine::seconds(HaltDuration);
  isPlaying = false;
}

void MainCameraAnimation::lateUpdate() {
  if (!Match::mmd || !Match::mmd->currentInnings || !BallInformationHolder::ballInfo) return;
  switch (Match::mmd->currentInnings->inningStates()) {
    case InningStates::bowlerWaiting:
      return waitForBowler();
    case InningStates::bowlerRuning:
      if (BowlerManager::bm->readyToBowl) closeIn();
      return;
    case InningStates::ballHitTravelling:
    case InningStates::ballReturningBack:
      return followBall();
    default:
      return;
  }
}

void MainCameraAnimation::waitForBowler() {
  const BowlerView& view = viewOfBowler();
  camera.fieldOfView = view.fieldOfView;
  object.place(view.position, engine::lookRotation(view.lookAt - view.position));
  lerpVariable = view.zoom.inititialLerpVariable;
  isInLowerField = inPosition = startRot = fielderRunning = constraintsSet = false;
  holdTime = 0.2f;
  canMove = true;
}

void MainCameraAnimation::closeIn() {
  const bowlingCameraConfiguration& zoom = viewOfBowler().zoom;
  lerpVariable += engine::time::delta() / zoom.IncrementalDivider;
  const float share = lerpVariable * zoom.LerpMultiplier * engine::time::scale();
  camera.fieldOfView =
      std::clamp(lerp(camera.fieldOfView, zoom.TargetCameraFieldOfView, share), zoom.minZoom, zoom.maxZoom);
  if (!zoom.fast && camera.fieldOfView <= zoom.compareToFOV) return;
  const vec3 wicket = StdPositions::s->battingWicket.position() + vec3(0, zoom.rotationalMultiplier, 0);
  object.setRotation(towards(object, wicket, share));
}

void MainCameraAnimation::followBall() {
  const float passed = engine::time::delta();
  camera.fieldOfView = lerp(camera.fieldOfView, 7.0f, 5 * passed);
  if (holdTime > 0) {
    holdTime -= passed;
    if (holdTime < 0.15f && !constraintsSet) chooseSide();
    return;
  }
  if (const engine::Object* followed = target()) follow(followed->position());
}

void MainCameraAnimation::chooseSide() {
  constraintsSet = canMove = true;
  angle = BallInformationHolder::ballInfo->GetAngleAfterHit();
  isInLowerField = angle > -30 && angle < 30;
  if (!isInLowerField && theBall().ballchar->bouncePosAfterHit.x > 0) offset.x = -offset.x;
}

const engine::Object* MainCameraAnimation::target() {
  const BallInformationHolder& ball = theBall();
  const FieldManager& field = *FieldManager::fm;
  const auto isNear = [&](vec3 point, float radius) {
    return glm::distance(ball.position(), point + vec3(0, radius / 2, 0)) < radius;
  };
  engine::Object& itself = ball.GetBallTransform();

  if (ball.isBallInFielderHand) {
    const Player* fielder = ball.fielderWhoHasBallInHand;
    fielderRunning |= fielder && (fielder->isRunningPick || fielder->isRForwardOuterPick);
    if (fielderRunning && fielder) return &fielder->object;
    const Player* who = field.closestP ? field.closestP.get() : WicketKeeperManager::wkm->keeper.get();
    const vec3 from = ball.Snick || !who ? StdPositions::s->battingWicket.position() : who->object.position();
    return isNear(from, fielderRadius) ? nullptr : &itself;
  }
  const bool isReturning = Match::mmd->currentInnings->inningStates() == InningStates::ballReturningBack;
  const StdPositions& places = *StdPositions::s;
  if (isReturning &&
      (isNear(places.battingWicket.position(), stumpRadius) || isNear(places.bowlingWicket.position(), stumpRadius)))
    return nullptr;
  if (field.canBeCatched && field.closestP && isNear(field.closestP->object.position(), fielderRadius)) return nullptr;
  if (ball.ballchar->reachedBoundary) {
    camera.fieldOfView = lerp(camera.fieldOfView, camera.fieldOfView * boundryFovMultiplier, 3 * engine::time::delta());
    return nullptr;
  }
  return ball.isBallTravellingFreely ? nullptr : &itself;
}

void MainCameraAnimation::follow(vec3 target) {
  if (!canMove) return;
  // A high ball may rise in the picture, so that the field stays in it.
  const float seen = glm::distance(object.position(), target) * std::tan(glm::radians(camera.fieldOfView));
  target.y -= std::min(target.y, 0.25f * seen);
  const float share = 1 - std::exp(-20 * engine::time::fixedDelta());
  if (!isInLowerField) {
    const float aside = std::abs(offset.x), back = std::abs(offset.z);
    const vec3 place{std::clamp(target.x + offset.x, -aside, aside), offset.y,
                     std::clamp(target.z + offset.z, -back, back)};
    object.setPosition(lerp(object.position(), place, smoothTime * share));
    object.setRotation(towards(object, target, rotationLerpVar * share));
  } else if (!inPosition) {
    const float side = theBall().ballchar->bouncePosAfterHit.x > 0 ? -1.0f : 1.0f;
    object.setPosition(right * vec3(side, 1, 1));
    object.lookAt(theBall().position());
    startRot = inPosition = true;
  } else if (startRot) {
    object.setRotation(towards(object, target + rotOffset, rotationLerpVar * share));
    camera.fieldOfView = lerp(camera.fieldOfView, 7.5f, 2 * engine::time::delta());
  }
}
