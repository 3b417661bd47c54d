#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "fielding/fielding_types.hpp"
#include "fielding/look_animator_handler.hpp"
#include "fielding/pick_type.hpp"

namespace engine {
class Animator;
class BoxCollider;
class HeadLook;
class SphereCollider;
}  // namespace engine
namespace Kova::Core::Common {
struct BallChar;
struct PlayerData;
}  // namespace Kova::Core::Common
class ApplyMotion;
class BatFace;
class Card;
class FieldPosition;
class OverManagement;
class PlayerRenderer;
class ShadowMaker;
struct BowlingAction;
struct CatchKind;
struct RunningPickKind;

/// One cricketer on the field: his role, his figures, his place and everything that he does.
///
/// Actions are routines that set his place by the clock of the ball; `StopAllActionRoutines` ends them all. The flags
/// below tell what he is doing. The animator gets his measured speed each frame and plays his legs from that.
class Player : public engine::Component {
 public:
  using PointerToFunction = std::function<void()>;

  // Who the player is.
  std::shared_ptr<Kova::Core::Common::PlayerData> data;
  std::shared_ptr<Card> playerCard;
  engine::Ref<FieldPosition> fieldPosition;
  int preferredFiedlArrangement = 5;
  bool hasCelebrated50 = false;
  bool hasCelebrated100 = false;
  engine::vec3 lastDirection{0};  // the direction of his previous shot

  // His body. The model is a child of his object and carries the animator.
  engine::Ref<PlayerRenderer> pRenderer;
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::HeadLook> headLookAt;
  engine::Ref<engine::Object> rootTransform;
  engine::Ref<engine::Object> bodyMesh;
  engine::Ref<engine::Object> L_toe, R_toe;
  engine::Ref<ShadowMaker> shadowMaker;
  engine::Ref<engine::Object> rightHand_DistanceFromball, leftHand_DistanceFromball;
  engine::Ref<engine::Object> animationBallTransform;
  bool isCurrentBatParentLeftHand = false;
  // The colliders that a ball can strike: the first two under swipe controls, the others under the joystick.
  std::vector<engine::BoxCollider*> bodyColliders;
  std::vector<engine::SphereCollider*> bodyCircleColliders;
  std::vector<engine::BoxCollider*> bodyCollidersPhysicsBall;
  std::vector<engine::SphereCollider*> bodyCircleCollPhysicsball;

  // His bats: `leftHandBf` serves a right-handed batsman, `rightHandBf` a left-handed one, `bf` is the one in use.
  engine::Ref<BatFace> leftHandBf, rightHandBf, bf;
  std::vector<engine::BoxCollider*> batColliderLeftHandBat, batColliderRightHandBat;
  bool canUnparentBat = false;

  // Measured each frame, in metres a second.
  float speed = 0;
  float speedMultipler = 1;
  bool enableSpeedLogs = false;

  // A move in progress.
  bool playerStillRunning = false;
  PointerToFunction function;  // called when the player arrives
  engine::vec3 onFinishLookAt{0};
  engine::Ref<engine::Object> targetCrease;  // while running between the wickets
  int animationNumber = 0;                   // 0 on the last run of a sequence
  float runningDistanceFromTargetCrease = 0;
  float dragFloat = 0.2f;
  engine::RoutineHandle _routineReplacingItween;
  engine::RoutineHandle _lookAtTargetRoutineRefrence;

  // Fielding.
  std::shared_ptr<Kova::Core::FieldingSystem::InterceptionPoint> interceptionPointInfo =
      std::make_shared<Kova::Core::FieldingSystem::InterceptionPoint>();
  PickType picktype = PickType::catchPick;
  bool isClosestFielder = false;
  bool isSecondclosestFilder = false;
  bool isFielderFollowingBall = false;
  bool dropCatch = false;       // true if he will drop the coming catch
  bool reactionPlayed = false;  // true once he has dropped a catch and thrown the ball back
  engine::vec3 interceptionCourse{0};
  float timeToInterceptPoint = 0;

  // The kind of pick-up that is in progress.
  bool isReachEarlyNormalPick = false;
  bool isSlidingToGetBall = false;
  bool isInnerSlidingToGetBall = false;
  bool isDivingToGetBall = false;
  bool isRunningPick = false;
  bool isRForwardInnerPick = false;
  bool isRForwardOuterPick = false;
  bool BehindOuterPicking = false;
  float timeAfterWhichToInitiateDive = 0.67f;
  float waitToStartrotation = 0.64f;
  engine::vec3 deltaHandToRootForOneHandCatch{0};
  engine::vec3 NdeltaHandToRoot{0};
  engine::vec3 NinterceptPoint{0};

  // Throwing.
  bool isThrowRightHanded = true;
  engine::vec3 newThrowAT{0};
  bool hasCompletedThrowEvent = false;

  // Keeping wicket.
  bool hasStrafed = false;
  bool isStrafing = false;
  bool isCollecting = false;
  bool ballCaughtWK = false;

  // Role and body.
  void SetPlayerRole(std::string_view role);
  void assignAnimatorRole(std::string_view role);
  /// Returns the player to the neutral pose and animator state between two actions. Enables the animator again, but not
  /// this component.
  void resetPlayerMachine();
  /// Returns any cricketer's animator to its first state, also that of a model without a `Player`.
  static void resetMachine(engine::Animator& animator);
  void resetModelTransformOnly();
  void UpdateBatfaceObject(bool isRightHandBatActive);
  void EnableBodyColliders();
  void DisableBodyColliders();
  void EnableBatCollider();
  void DisableBatCollider();
  void DisableIKRig();
  void EnableIKRigLayers(std::string_view playerRole);
  void DisableIKRigLayers(std::string_view playerRole);
  engine::Object* ballingHandPosition() const;
  engine::Object* getThrowHand() const;

  // Showing and hiding the player, and parking him outside the stadium.
  void EnableMesh();
  void DisableMesh();
  void movePlayerOutOfStadium();
  void returnPlayerToStadium();

  // Figures.
  void resetAllData();
  void shiftTo3rdInningData();
  void updateDirectionalPower(engine::vec3 currentDirection);
  void addBowledBallAndWicketsTaken(const std::shared_ptr<Kova::Core::Common::BallChar>& bc, OverManagement& om);
  void addPlayedBall(const std::shared_ptr<Kova::Core::Common::BallChar>& bc);
  void setOut(const std::shared_ptr<Kova::Core::Common::BallChar>& deliveryWhichGotUOut);

  // Replay.
  void AddPlayerToRecordScene();
  void EnableReplay();
  void DisableReplay();
  /// Deletes what the replay has recorded of this player in the current ball.
  void ResetReplayTransform();

  /// Lets his face show what has moved him, while his clips leave him calm.
  void feel(engine::Expression mood) const;

  // The head follows the ball.
  void EnableLookAnimator(HeadLookPreset selectedAnimation, float waitToStart = 0);
  void DisableLookAnimator();
  void AssignObjectToFollow();
  /// Degrees that the head would have to turn sideways to see the ball; right is positive.
  float xAngle() const;
  float distanceFromBall() const;

  /// Ends every action of this player. Also ends the routines tagged "BallParent", "ExecuteMisfielding" and
  /// "MoveMisfieldedball" of all players.
  void StopAllActionRoutines();
  engine::Routine ResetAnimationToIdle(float time);

  // Moves: in a straight line at 10 m/s times the multiplier, then he faces `lookAt`. A new move ends the one before.
  void goToPosition(engine::vec3 position, engine::vec3 lookAt, float speedMultiplier = 1,
                    PointerToFunction onFinishExecute = {});
  void goTowardPosition(engine::vec3 position, engine::vec3 lookAt);
  void goToFieldingPosition();
  void lookAtTarget(engine::vec3 lookAt);
  void lookAtTargetRoutineEnded(engine::vec3 lookAt);
  void cancelGoToPosition();
  void goToPositionInstantly(engine::vec3 position, engine::vec3 lookAt);
  void goToPositionDRSInstantly(engine::vec3 position, engine::vec3 lookAt);
  void goToFieldingPositionInstantly();
  /// Places the fielder a few steps outside his position, so that he can walk in with the bowler.
  void goToFieldingPositionInstantlyNormal();
  void RotateTowards(engine::vec3 targetPos, float rotationSpeed, float offset);
  /// Turns the player for one frame. Returns true once he faces the target.
  bool FaceTargetWithoutAnimation(engine::vec3 target, float turnSpeed);
  void FaceTargetWithAnimation();

  // Running between the wickets. At the end the batsman turns round, ready for another run; only the overload with four
  // parameters lets him run on beyond the crease.
  void goToPositionRB(engine::vec3 position, engine::vec3 lookAt, float speedMultiplier);
  void goToPositionRB(engine::vec3 position, engine::vec3 lookAt, float speedMultiplier,
                      PointerToFunction onFinishExecute);
  void goToPositionRB(engine::vec3 position, engine::vec3 lookAt, float speedMultiplier,
                      PointerToFunction onFinishExecute, int animNo);
  void lookAtTargetRB(engine::vec3 lookAt);
  void lookAtTargetRoutineEndedRB(engine::vec3 lookAt);
  void PutBatOnCrease();
  void batBackToCreasePos(engine::vec3 lookAt);

  // Bowling.
  /// Where the rules stop a bowler who lets the ball go, or from where he runs on.
  engine::vec3 endOfRunup(bool runsOn) const;
  void BowlerRunup(const BowlingAction& currentAction);
  void BowlerRunupWithFollowThrough(const BowlingAction& currentAction);

  // Holding the ball, and throwing it back.
  bool IfBLorWKandNotTakingRun() const;
  void _setBallInfo(engine::Object& hand);
  void SetThrowParams();
  void SetBallThrowPosition(const engine::Object& hand);
  /// Throws the ball that the player holds.
  void _resetBallInfo();
  /// Ends play without a throw: the ball is dead in the player's hands.
  void _resetBallInfoPickOnly();

  // The steps after a dropped catch, in their order.
  void C_ResetBallParent();
  void C_ResetPlayer();
  void C_PlayBallPickUpAnim();
  void C_SetBallParent();
  void C_ThrowBall();
  void C_ResetPlayerAfterThrow();

  // Chasing.
  void FielderChasing(bool isSlipORPoint);
  float GetMinDistanceRange(bool isSlipOrPoint) const;
  float GetMaxDistanceRange(bool isSlipOrPoint) const;
  float GetSpeedToChase(bool isSlipOrPoint) const;
  void followBallDirection(float runningSpeed, int animationNo);
  void secPFollowBallDirection(float runningSpeed, int animationNo);
  void GetTheAngle();
  void GetTheSide();
  bool NeedToChaseBall() const;
  void resetFielder();
  static engine::vec3 CalculateInterceptCourse(engine::vec3 aTargetPos, engine::vec3 aTargetSpeed,
                                               engine::vec3 aInterceptorPos, float aInterceptorSpeed);
  static float FindClosestPointOfApproach(engine::vec3 aPos1, engine::vec3 aSpeed1, engine::vec3 aPos2,
                                          engine::vec3 aSpeed2);
  void fielderCalculateIfCanField(engine::vec3 ballV, engine::vec3 ballPosXZ);
  void fielderUpdate2();
  float projectileWillReachTargetYIn(float u, float g, float y0, float y1) const;

  // Catching. `animationNo` is a CatchType.
  void CatchTheBall(float runningSpeed, int animationNo);
  void catchBallUpdate();

  // Picking up.
  bool isPicking() const;
  void ReachEarlyNormalPick(float runningSpeed, Kova::Core::FieldingSystem::GrabAnimationType grabType,
                            Kova::Core::FieldingSystem::ReachEarlyThrowType throwType);
  void SlideAndGetBall(float runningSpeed);
  void InnerSlideAndGetBall(float runningSpeed);
  void DiveAndGrab(float runningSpeed);
  void RunningPick(float runningSpeed);
  void RunningForwardInnerPick(float runningSpeed);
  void RunningForwardOuterPick(float runningSpeed);

  // Keeping wicket.
  void wkStrafe(float distance, engine::vec3 direction, float inTime);
  void WK_Catch(float time, int side, float xPos, float yPos, bool fromHit);
  void wkEnterStrafefTo(float to);

 private:
  void wake() override;
  void start() override;
  void update() override;
  void lateUpdate() override;
  void showMesh(bool shown);

  /// Measures `speed` and passes it to the animator. Returns false if `update` has nothing else to do in this frame.
  bool measureSpeed();
  void dragBat();

  /// Places the player at `at`, on his way to `goal`. Moves him aside where somebody or the stumps are in his way.
  void passBy(engine::vec3 at, engine::vec3 goal);
  /// Ends the routines that move or turn the player.
  void endMoves();
  void startMove(engine::vec3 position, float speedMultiplier, PointerToFunction onFinishExecute, bool endsWithBall,
                 std::function<void()> arrived);
  engine::Routine moveRoutine(engine::vec3 to, float inTime, bool endsWithBall, std::function<void()> arrived);
  /// Ends a move and calls `function`. Returns false if that has started another move.
  bool arrive();
  engine::Routine _lookAtTargetRoutine(engine::vec3 lookAt);
  engine::Routine _lookAtTargetRoutineRB(engine::vec3 lookAt);
  engine::Routine _lookAtTargetFor1Run();
  engine::Routine _batBackToCreasePosRB(engine::vec3 lookAt, engine::quat rotation);
  engine::vec3 mirroredFieldPosition() const;

  engine::Routine _bowlerRunupRoutine(engine::vec3 end, float inTime, float wait);
  engine::Routine _bowlerRunupFollowThroughRoutine(engine::vec3 end, float inTime);

  // Chasing.
  engine::Routine FielderBallChasingRotateAndRun(bool isSlipORPoint);
  engine::Routine FielderBallChasingRotateOnly();
  engine::Routine chaseToRope(bool turnsFirst);
  engine::Routine diveInVain(engine::vec3 leap, float late);
  engine::Routine pullUpAt(engine::vec3 stop);
  engine::Routine followToRope(bool turnsFirst);
  void stepForward(float distance);
  // Both turn the player for one frame, without tilting him.
  void faceOnGround(engine::vec3 point);
  void faceAlong(engine::vec3 direction);

  // Catching.
  engine::Routine catchRoutine(const CatchKind& kind);
  engine::Routine holdRoutine(const CatchKind& kind, engine::Object& hand);
  engine::Routine spillRoutine(const CatchKind& kind);
  void giveCatchToUmpire(std::string_view reason);

  // Picking up: the steps that all kinds of pick-up share.
  void startPick(std::string_view label, float runningSpeed, const std::function<engine::Routine()>& pick);
  void endPick();
  /// Returns where the fielder must stand for his hand to meet the ball. `handOffset` leads from his feet to that hand.
  engine::vec3 placeBefore(engine::vec3 handOffset) const;
  /// Waits until the fielder must set off to arrive together with the ball, or for this share of that time.
  engine::Routine waitToSetOff(float share = 1);
  void runWithBall(engine::vec3 place, bool turns);
  engine::Routine runUntil(engine::vec3 place, float lead);
  /// Called when the fielder bends down for the ball. `keepsIt`: no throw follows, since nobody runs. `endsRunning`:
  /// the batsmen may start no further run.
  void beginGrab(bool keepsIt, bool endsRunning);
  void playPick(int pickType, int throwType = 0);
  void takeBall();
  void prepareThrow();
  engine::vec3 throwTarget() const;
  engine::quat turnToThrow() const;
  engine::Routine turnOver(engine::quat to, float inTime);
  /// Waits until the animator has played this share of a state, but at most two seconds.
  engine::Routine untilPast(std::string_view state, float share);
  /// Ends the pick-up: throws the ball, or keeps it.
  void letGo(bool keepsIt);

  // The ways to pick up.
  engine::Routine slideRoutine(bool isInner);
  engine::Routine diveRoutine();
  engine::Routine reachLine(float grab);
  engine::Routine runToLine(float grab);
  engine::Routine reachNormal(bool slow, bool isNearToWicket);
  engine::Routine reachInner(bool slow);
  engine::Routine reachOuter(bool slow);
  engine::Routine reachUnderArm();
  engine::Routine reachBehind();
  engine::Routine runningPickRoutine(const RunningPickKind& kind);
  void startMisfield(float grab);
  engine::Routine ExecuteMisfielding(float _waitTimeToGrab);
  engine::Routine MoveMisfieldedball(engine::vec3 beginingBallPosition, float ballSpeed);

  engine::Routine wkStrafeRoutine(float distance, engine::vec3 direction, float inTime);
  engine::Routine wkDiveRoutine(int side, float inTime, bool fromHit);
  engine::Routine wkCatchRoutine(int side, float inTime, float xPos, float yPos, bool fromHit);

  // The actions in progress. They end with the player or with `StopAllActionRoutines`.
  engine::RoutineHandle _catchball_instance, _pick_instance, _chaseball_instance, _followBall_instance;
  engine::RoutineHandle _bowlerRunupRoutine_Instance, _bowlerRunupFollowThroughRoutine_Instance;
  engine::RoutineHandle _wkStrafeRoutine_Instance, _wkCatchRoutine_Instance;

  engine::Ref<ApplyMotion> applyMotion;
  engine::vec3 lastFramePos{0};
  engine::vec3 pace{0};  // velocity in the last frame, in metres a second
  float bow_ = 0;        // metres beside his straight way, to pass somebody
  bool moveInstantlyInThisFrame = false;
  float fielderRunningSpeed = 0;
  bool isMisFieldRunning = false;
  engine::Pose placeInStadium;  // where the player returns to after he was parked outside
  engine::quat revReqRotation = engine::kNoTurn;
};
