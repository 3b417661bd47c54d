#include "ballplay/ball/ball_path.hpp"

#include <gtest/gtest.h>

#include "engine/random.hpp"
#include "engine/scene.hpp"

using engine::vec3;
using Kova::Core::BowlingSystem::BallPath;
using Kova::Core::BowlingSystem::Trajectory;

namespace {

BallPath& newPath() { return engine::currentScene().root().add<BallPath>(); }

BallPath& hitTo(vec3 target, float speed, float height = 0.5f) {
  BallPath& path = newPath();
  path.startPosition = {0, height, 9};
  path.targetPosition = target;
  path.velocity = speed;
  path.GeneratePath();
  return path;
}

}  // namespace

TEST(BallPath, EndsEveryFlightWhereTheNextBegins) {
  const BallPath& path = hitTo({20, 0.03f, -30}, 18);
  ASSERT_EQ(path.parabolas.size(), 3u);
  EXPECT_EQ(path.bouncesInGround, 3);

  std::vector<const Trajectory*> legs;
  for (const auto& flight : path.parabolas) legs.push_back(&flight);
  legs.push_back(&*path.straight);
  float time = 0;
  for (std::size_t i = 0; i < legs.size(); ++i) {
    const vec3 expected = i == 0 ? path.startPosition : legs[i - 1]->endPosition;
    EXPECT_LT(glm::distance(legs[i]->beginPos, expected), 1e-4f);
    time += legs[i]->duration;
    EXPECT_LT(glm::distance(path.getBallPositionAtT(time), legs[i]->endPosition), 0.01f);
  }
  EXPECT_NEAR(time, path.totalDuration, 1e-4f);
  EXPECT_LT(glm::distance(path.getBallPositionAtT(time + 5), path.straight->endPosition), 1e-4f);
}

TEST(BallPath, TellsTimeAndPlaceAtADepthAlike) {
  const BallPath& path = hitTo({6, 0.03f, -20}, 15);
  for (float z = 8; z > path.straight->endPosition.z + 1; z -= 2.5f) {
    const float t = path.getBallTimeAtZ(z);
    EXPECT_NEAR(path.getBallPositionAtT(t).z, z, 0.01f);
    EXPECT_LT(glm::distance(path.getBallPositionAtZ(z), path.getBallPositionAtT(t)), 0.02f) << "at " << z;
  }
  const vec3 rolled = path.getBallPositionAtT(path.getBallTimeToReach(38));
  EXPECT_NEAR(glm::length(vec3(rolled.x, 0, rolled.z - 9)), 38, 0.05f);
  EXPECT_EQ(path.getBallTimeToReach(1000), std::numeric_limits<float>::max());
}

TEST(BallPath, SaysUntilWhenABallCanBeCaught) {
  const BallPath& path = hitTo({0, 0.03f, -50}, 16);
  const float t = path.timeForBallToReachCatchHeight(2);
  EXPECT_GT(path.getBallPositionAtT(t).y, 2);
  EXPECT_LT(path.getBallPositionAtT(t + 0.06f).y, 2);
  EXPECT_TRUE(std::isnan(path.timeForBallToReachCatchHeight(500)));
}

TEST(BallPath, TurnsOffThePitchAndSwingsInTheAir) {
  BallPath& path = newPath();
  path.startPosition = {0, 2, -7};
  path.targetPosition = {0, 0, 6};
  path.velocity = 25;
  path.verticalRestitution = 0.66f;
  path.spinSwingValue = 0.5f;
  path.GeneratePath();
  EXPECT_GT(path.getBallPositionAtZ(11).x, 0.2f);

  path.spinSwingValue = 0;
  path.swingValue = 0.4f;
  path.isSwing = true;
  path.GeneratePath();
  EXPECT_NEAR(path.getBallPositionAtZ(-0.5f).x, 0.4f, 0.01f);
  EXPECT_NEAR(path.getBallPositionAtZ(5.99f).x, 0, 0.01f);
}

TEST(BallPath, StaysFiniteForAnyStruckBall) {
  BallPath& path = newPath();
  auto& random = engine::matchRandom();
  for (int i = 0; i < 20'000; ++i) {
    path.startPosition = {random.range(-1.0f, 1.0f), random.range(0.04f, 2.0f), random.range(8.0f, 11.0f)};
    path.velocity = random.range(0.5f, 40.0f);
    const float angle = random.range(0.0f, 6.3f);
    const float length = path.velocity * random.range(0.05f, 5.0f);
    path.targetPosition = path.startPosition + vec3(std::sin(angle), 0, std::cos(angle)) * length;
    path.targetPosition.y = 0.03f;
    path.GeneratePath();
    const vec3 end = path.straight->endPosition;
    ASSERT_TRUE(std::isfinite(end.x + end.y + end.z + path.totalDuration)) << i;
  }
}
