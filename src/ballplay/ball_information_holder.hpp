#pragma once

#include <memory>

#include "ballplay/ball_path.hpp"
#include "engine/animation/curve.hpp"
#include "engine/component.hpp"
#include "engine/time.hpp"

class Player;
namespace engine {
class MeshRenderer;
class RigidBody;
class SphereCollider;
class TrailRenderer;
}  // namespace engine
namespace Kova::Core::BattingSystem {
class ShotBase;
}  // namespace Kova::Core::BattingSystem
namespace Kova::Core::Common {
struct BallChar;
}

enum class BatCollisionZones { BOTTOM, MID, UPPER };

/// The match's one ball: where it is, who holds it, how it flies after a hit, and what it touches.
///
/// A joystick delivery flies by physics and a swipe delivery along the path of the `BallDeliverer`; a struck ball
/// follows `ballPath`, until somebody takes it. In a hand it is a child of that hand. What bat and body do to it is in
/// ball_contact.cpp.
class BallInformationHolder : public engine::Component {
 public:
  static inline engine::Ref<BallInformationHolder> ballInfo;
  static constexpr float kRadius = 0.036f;

  /// The way of a struck ball; the delivery has one of its own.
  Kova::Core::BowlingSystem::BallPath& ballPath;
  std::shared_ptr<Kova::Core::Common::BallChar> ballchar;
  bool moveUsingBallPath = false;
  float timeInFlightSinceHit = 0;
  float balltimeInUpdate = 0;  // since the delivery
  /// Developer switch: when off, the ball stays at the bat and `testingGO` goes its way.
  bool animateBallorTestingObj = true;
  engine::Object& testingGO = *new engine::Object("testingGO", &object);

  engine::vec3 lastPostionUpdate{0};
  engine::vec3 speedCalculatedByUpdate{0};
  float ballRotationSpeedMultiplier = 3;

  // In whose hands.
  bool isBallThrown = false;
  bool isFirstBounce = false;  // of a delivery that was thrown
  bool isBallTravellingFreely = false;
  bool isBallInFielderHand = false;
  engine::Ref<Player> fielderWhoHasBallInHand;
  bool isBallShodow = true;

  // Bat.
  bool colidedWithBat = false;
  bool hitNow = false;
  bool Edge = false;
  bool Snick = false;
  BatCollisionZones batColZone = BatCollisionZones::MID;
  engine::vec3 ForceVelocityChange{0};
  float forceMagnitude = 0;
  float idealZ = 1.25f;
  float maxDeviationFromIdeal = 3;
  float maxForceToHit = 50;
  // How well a stroke is timed, over its error.
  const engine::Curve& hitTimingEASY = engine::curve("batting/timing_easy");
  const engine::Curve& hitTimingMEDIUM = engine::curve("batting/timing_medium");
  const engine::Curve& hitTimingHARD = engine::curve("batting/timing_hard");
  engine::vec3 ballPositionWhenSwiped{0};
  bool slowdownShots = false;

  // Body and leg before.
  bool isBallHitOnBatsmanBody = false;
  bool allowedLbw = false;
  bool isBallHitOnStump = false;
  bool isBallBounceInPitchLine = false;
  bool isBallNotPitchDownToLeg = false;
  bool isOutByLBW = false;
  engine::vec3 impactPoint{0};
  engine::vec3 ballPositionNearStumps{0};
  float waitInSeconds = 1;

  float countDownTimer = 5;  // runs from 1.5 to 0 after a boundary
  float angle = 0;
  engine::vec2 ballPosVec{0};
  engine::vec3 BALL_REST_POSITION{0, -5, -40};

  // Where it is.
  engine::Object& GetBallTransform() const { return ball; }
  engine::RigidBody& BallRB() const { return ballRB; }
  engine::vec3 position() const { return ball.position(); }
  engine::vec3 posOnGround() const { return engine::flat(position()); }
  void SetBallPostion(engine::vec3 newPos) { ball.setPosition(newPos); }
  void SetBallLocalPostion(engine::vec3 newPos) { ball.setLocalPosition(newPos); }
  /// At once, or under the developers' switch `moveBallByMovePosition` with the next step of physics.
  void movePosition(engine::vec3 newPos);
  /// Leaves the ball at its old parent's origin: place it afterwards.
  void SetBallParent(engine::Object* parent);
  /// In a hand, or caught up in something else.
  bool isHeld() const;
  void ResetPosition() { ball.setPosition(BALL_REST_POSITION); }

  // What one sees.
  bool isShown() const;
  /// Some camera has it in its picture.
  bool IsRenedererVisibile() const;
  void ShowBall(bool showKinematicBall = true);
  void HideBall();
  /// To the match's colour.
  void UpdateBallTexture();

  // How it moves.
  void SetBallKinematic();
  void SetRigidBodyAsKinematic();
  /// Nobody's, at rest, as before a delivery.
  void ResetBall();
  void EnableGravityOnBall();
  void ThrowBall(engine::vec3 velocity);
  void setAsFreeFlowingRigidBody();
  void SetVelocity(engine::vec3 velocity);
  void SetAngularVelocity(engine::vec3 velocity);
  /// Drops it from a hand and rolls it along the pitch.
  void SetFreeRolling(float force);
  // From where it is now, and staying there.
  void PutIntoHand(engine::Object& hand);
  void TakeOutOfHand();
  /// Holds the ball at its parent's origin; run it with the tag "BallParent".
  engine::Routine KeepBall();

  /// A throw from hand to hand.
  void iTweenLobFromTo(engine::vec3 from, engine::vec3 to);
  void endiTweenLob();
  /// Seconds and peak height of a throw over this distance.
  float timeReqVsDistanceOfThrow(float distance) const;
  float heightVsDistanceOfThrow(float distance) const;
  // From `start` to `end` as `value` goes from 0 to 1; the last one always from 0 to 1.
  static float easeInSine(float start, float end, float value);
  static float easeOutSine(float start, float end, float value);
  static float easeInOutQuart(float start, float end, float value);

  /// The direction of a struck ball against the batting wicket, -180 to 180.
  float GetAngleAfterHit();
  bool checkIfBoundary() const;
  /// Metres a second since the last frame; very fast while game time stands still.
  float actualSpeed() const;

  // Bat and ball.
  /// How well a stroke is timed that is called for when the ball is at this depth: 1 is a good drive.
  float timingAt(float z) const;
  /// The same of this ball's stroke, or what the part of the bat says that it really touched.
  float GetTimingFactor() const;
  /// The depths between which the ball must be when a stroke is called for.
  std::pair<float, float> allowedSwipeRange() const;
  bool isBallSwipedInAllowedRange() const;
  engine::vec3 EdgeCalculation(float curveValueOut, engine::vec3 direction);
  /// Up to six metres further along the pitch.
  static engine::vec3 RandomDirectionFromGivenAngle(engine::vec3 dir);
  /// Works out `ballPath` for a ball that leaves the bat there with the velocity `ForceVelocityChange`.
  void flyFrom(engine::vec3 start);
  // A touch of the bat asks nothing by itself: the frame's test for contact makes the hit.
  void handleBallHitBat() {}
  void hitBallByTriggerTesting() {}
  void handleBallHitPlayer();
  engine::Routine ChangeStateToUmpire();
  /// The umpire makes up his mind, and may err. A realtime match tells the other device before he signals.
  void settleLegBefore();

  BallInformationHolder();

 private:
  using ShotBase = Kova::Core::BattingSystem::ShotBase;

  void wake() override;
  void start() override;
  void update() override;
  void lateUpdate() override;

  void hearBounce();
  void flightStep();
  void followPath();
  void drawIntoHand();
  void keepOnItsWay();
  void spin(engine::vec3 axis, float amount);
  void TrailUpdate();
  void countDownBoundary();
  engine::Routine lob(engine::vec3 from, engine::vec3 target, float duration, float height);

  /// In a realtime match the bowling device stands still until it has the batsman's input.
  bool waitsForPeer();
  engine::time::Hold untilBatsmanActs;
  const engine::Curve& currentCurve() const;
  void contactTest();
  /// A stroke in time with the ball meets it at its own place. Any other must really touch it; where the peer bats, his
  /// device has seen that.
  bool meetsBat(const ShotBase& shot) const;
  void hit();
  engine::vec3 groundDirection(const Player& batsman) const;
  float hitForce(const Player& batsman, const ShotBase& shot, float timing) const;
  float hitElevation(const ShotBase& shot) const;
  engine::vec3 hitVelocity(const ShotBase& shot, float timing, engine::vec3 direction);
  /// The nearest point of his bat, at the same depth.
  static engine::vec3 onBlade(const Player& batsman, engine::vec3 at);
  void keepOffTheRope(engine::vec3 way);
  void bodyRayTest();
  void judgeLegBefore(bool isRightHanded);

  engine::Object& ball;
  engine::Object& tempBallParentForTween;  // of a ball that is thrown from hand to hand
  engine::RigidBody& ballRB;
  engine::SphereCollider& ballCollider;
  engine::MeshRenderer& ballRenederer;  // on a child, which spins
  engine::TrailRenderer& ballTrail;
  engine::vec3 spinAxis{0};
  engine::vec3 falling{0};  // as fast as it came down last
};
