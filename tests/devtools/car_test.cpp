#include <gtest/gtest.h>

#include "devtools/finger.hpp"
#include "game.hpp"

namespace {

struct TestCar : Game, Finger {
  TestCar() {
    engine::openScene("test_car");
    engine::runFrames(120);
  }
  static engine::Object& car() { return engine::currentScene().root().need("car"); }
  /// Holds these keys for some frames. Returns how far the car got, in metres to the right and ahead.
  static engine::vec2 drive(std::initializer_list<const char*> keys, int frames) {
    const engine::vec3 from = car().position(), ahead = car().forward(), right = car().right();
    for (const char* key : keys) engine::input::pressKey(key);
    engine::runFrames(frames);
    for (const char* key : keys) engine::input::releaseKey(key);
    engine::runFrame();
    const engine::vec3 way = car().position() - from;
    return {glm::dot(way, right), glm::dot(way, ahead)};
  }
};

}  // namespace

TEST_F(TestCar, StandsOnItsWheelsDrivesTurnsBrakesAndGoesBack) {
  EXPECT_NEAR(drive({}, 60).y, 0, 0.05f);
  EXPECT_GT(car().position().y, 0.4f);
  EXPECT_GT(drive({"up"}, 90).y, 3);
  EXPECT_GT(drive({"up", "right"}, 40).x, 0.3f);
  drive({"down"}, 180);  // until it stands still
  EXPECT_LT(drive({"down"}, 60).y, -1);
  EXPECT_GT(car().up().y, 0.9f);
}
