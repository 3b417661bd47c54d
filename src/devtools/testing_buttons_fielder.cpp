#include "core/my_debug.hpp"
#include "devtools/testing_buttons.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/time.hpp"
#include "fielding/an_hash.hpp"

using engine::Routine;

void TestingButtons::start() {
  fLookAnimator.followed = anchor("ball");
  fLookAnimator.look(true);
}

void TestingButtons::lateUpdate() { anchor("eye").component<engine::Camera>().viewport = view.viewport(); }

void TestingButtons::resetPlayerMachine() {
  const auto clear = [this](std::initializer_list<engine::AnimName> flags) {
    for (const engine::AnimName flag : flags) playerAnim.setBool(flag, false);
  };
  clear({AnHash::BL_inRunup, AnHash::isBallHitOnBatsmanBody, AnHash::IsBatsmanBool, AnHash::IsBowlingBool,
         AnHash::IsFielderBool, AnHash::IsRunning});
  playerAnim.setTrigger(AnHash::ReAssignPlayerRoleTrigger);
  clear({AnHash::BL_beginBowling, AnHash::IsRunnerBool, AnHash::Fld_pickBall, AnHash::Fld_standAfterPick,
         AnHash::WK_ready, AnHash::WK_idle, AnHash::WK_CatchTrigger, AnHash::BT_IsStaffingTrigger,
         AnHash::Play_FreeAnimations, AnHash::WK_Strafing, AnHash::BT_StateChangeToDelivered,
         AnHash::Fld_NormalPosition, AnHash::disableRunning, AnHash::isRunnerAlert, AnHash::BL_field, AnHash::Testing});
  for (const int value : {AnHash::xPosition, AnHash::yPosition, AnHash::speed, AnHash::Staffing, AnHash::WK_staffingPos,
                          AnHash::BT_StaffingFloat, AnHash::deltaSpeed, AnHash::fld_movement})
    playerAnim.setFloat(value, 0);
  for (const int number : {AnHash::WalkNumber, AnHash::Fld_ThrowType, AnHash::Fld_PickType})
    playerAnim.setInt(number, 0);
  for (const engine::AnimName trigger : std::initializer_list<engine::AnimName>{AnHash::BL_TurnTrigger,
                                                                                AnHash::WK_StumpTrigger,
                                                                                AnHash::Fld_Appeal,
                                                                                AnHash::Fld_pickBall,
                                                                                AnHash::Fld_Position,
                                                                                AnHash::Fld_Idle,
                                                                                AnHash::Ready,
                                                                                AnHash::Fld_Ready,
                                                                                AnHash::Fld_HeadMovement,
                                                                                "hitShot",
                                                                                AnHash::runnerAlert,
                                                                                AnHash::makeRunnerIdle,
                                                                                AnHash::makeRunnerIdle12,
                                                                                AnHash::stopPlayer,
                                                                                AnHash::backToCrease,
                                                                                AnHash::moveToIdle,
                                                                                AnHash::alert2run,
                                                                                AnHash::switchBat,
                                                                                AnHash::rotate180,
                                                                                AnHash::isDRS,
                                                                                AnHash::isIdleDRS,
                                                                                AnHash::runnerDrs,
                                                                                AnHash::makeRunnerDive,
                                                                                AnHash::LeaveShotCloseToBody,
                                                                                AnHash::Leave,
                                                                                AnHash::BL_Keeper,
                                                                                AnHash::BT_Celebration,
                                                                                AnHash::WK_Catch})
    playerAnim.resetTrigger(trigger);
  playerAnim.object.setLocalPose({.position = {0, 0, 0.039f}});
}

void TestingButtons::resetCoroutine() {
  _instance.stop();
  _instance = run(FielderBallChasingRotateOnly());
}

bool TestingButtons::FaceTarget(const engine::Object& target) {
  constexpr float kFacing = 0.01f;  // degrees
  const engine::quat wanted = engine::lookRotation(engine::flat(engine::unit(target.position() - _origin.position())));
  MyDebug::_log("faces it ", engine::angleBetween(_origin.rotation(), wanted) < kFacing);
  _origin.setRotation(glm::slerp(_origin.rotation(), wanted, engine::time::delta() * turnSpeed));
  return engine::angleBetween(_origin.rotation(), wanted) < kFacing;
}

float TestingButtons::fromBall(const engine::Object& place) const {
  return glm::distance(place.position(), fLookAnimator.followed->position());
}

Routine TestingButtons::ballIsAside() {
  while (std::abs(fLookAnimator.horizontalAngle()) < angleRequiredToStartRotation || fromBall(_origin) <= 2) {
    MyDebug::_log("angle ", fLookAnimator.horizontalAngle());
    MyDebug::_log("distance ", fromBall(_origin));
    co_await engine::nextFrame();
  }
}

Routine TestingButtons::FielderBallChasingRotateOnly() {
  co_await ballIsAside();
  while (fromBall(interceptPointTransform) > 5) {
    FaceTarget(interceptPointTransform);
    co_await engine::nextFrame();
  }
  for (float far = fromBall(wicket); far >= 1; far = fromBall(wicket)) {
    if (far < 15) FaceTarget(wicket);
    co_await engine::nextFrame();
  }
}

Routine TestingButtons::FielderBallChasingRotateAndRun() {
  co_await ballIsAside();
  while (!FaceTarget(interceptPointTransform)) co_await engine::nextFrame();
  co_await engine::until([this] { return glm::distance(_origin.position(), interceptPointTransform.position()) < 1; });
}
