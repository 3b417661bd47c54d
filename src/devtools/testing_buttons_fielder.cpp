#include "core/debugging/my_debug.hpp"
#include "devtools/testing_buttons.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/time.hpp"
#include "fielding/player.hpp"

using engine::Routine;

void TestingButtons::start() {
  fLookAnimator.followed = anchor("ball");
  fLookAnimator.look(true);
}

void TestingButtons::lateUpdate() { anchor("eye").component<engine::Camera>().viewport = view.viewport(); }

void TestingButtons::resetPlayerMachine() {
  Player::resetMachine(playerAnim);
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
