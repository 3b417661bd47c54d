#include "ballplay/swipe.hpp"

#include <gtest/gtest.h>

#include "engine/scene.hpp"

namespace input = engine::input;
using engine::TouchPhase;

struct SwipeTest : testing::Test {
  SwipeTest() {
    input::setScreen({1280, 720}, 400);
    (new engine::Object("swipe", &engine::currentScene().root()))->add<Swipe>();
    engine::runFrame();
  }

  /// Plays these touches, one a frame. Returns in how many frames a swipe was reported.
  int swipes(std::initializer_list<std::pair<TouchPhase, engine::vec2>> touches) {
    int told = 0;
    for (const auto& [phase, position] : touches) {
      input::touch(1, phase, position);
      engine::runFrame();
      told += Swipe::isSwipeAvailable;
    }
    return told;
  }
};

TEST_F(SwipeTest, AFingerMakesOneAfterAQuarterInch) {
  using enum TouchPhase;
  EXPECT_EQ(swipes({{began, {100, 100}}, {moved, {199, 100}}, {ended, {199, 100}}}), 0);
  EXPECT_EQ(
      swipes({{began, {100, 100}}, {moved, {150, 100}}, {moved, {201, 100}}, {moved, {300, 400}}, {ended, {0, 0}}}), 1);
  EXPECT_EQ(Swipe::swipeGesture.direction, engine::vec3(101, 0, 0));
  // A quick movement that is long enough only at the moment when the finger is lifted.
  EXPECT_EQ(swipes({{began, {100, 100}}, {ended, {100, 300}}}), 1);
  Swipe::SetActive(false);
  EXPECT_EQ(swipes({{began, {100, 100}}, {ended, {100, 300}}}), 2);  // the last value stays
  // A finger that has landed while swipes were off: its swipe begins where it is first seen to move.
  swipes({{began, {100, 100}}});
  Swipe::SetActive(true);
  EXPECT_EQ(swipes({{moved, {300, 100}}, {moved, {300, 150}}, {moved, {300, 250}}}), 1);
  EXPECT_EQ(Swipe::swipeGesture.direction, engine::vec3(0, 150, 0));
}

TEST(SwipeGesture, ComparesDirections) {
  SwipeGesture gesture;
  EXPECT_FALSE(gesture.IsInDirection({1, 0, 0}, 0.1f));
  gesture.direction = {50, 0, 0};
  EXPECT_TRUE(gesture.IsInDirection({1, 0.5f, 0}, 0.85f));
  EXPECT_FALSE(gesture.IsInDirection({1, 0.5f, 0}, 0.9f));
}

TEST(SwipeDetector, TellsLeftFromRight) {
  auto& detector = (new engine::Object("panel", &engine::currentScene().root()))->add<SwipeDetector>();
  std::string log;
  detector.addCallbackMethods([&] { log += "left "; }, [&] { log += "right "; });
  for (const engine::vec2 to : {engine::vec2{350, 300}, {50, 300}, {260, 700}, {520, 310}}) {
    input::touch(1, TouchPhase::began, {300, 300});
    input::touch(1, TouchPhase::ended, to);
    engine::runFrames(2);
  }
  EXPECT_EQ(log, "left right ");
}
