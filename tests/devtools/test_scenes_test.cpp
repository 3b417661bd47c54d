#include <gtest/gtest.h>

#include "ballplay/batting/shot_system_lib.hpp"
#include "devtools/finger.hpp"
#include "engine/animation/animator.hpp"
#include "engine/time.hpp"
#include "game.hpp"
#include "texts.hpp"

namespace {

struct TestScenes : Game, Finger {
  /// Opens a scene by its button among the small tests.
  static bool open(const char* button, const char* scene) {
    engine::openScene("devtools");
    engine::runFrames(30);
    return press("Test data and small tests") && press(button) && reach(scene);
  }
  static engine::Animator& figure(const char* man) {
    return *engine::currentScene().root().need(man).getBelow<engine::Animator>();
  }
};

}  // namespace

TEST_F(TestScenes, AStrokeStopsInItsPerfectFrame) {
  ASSERT_TRUE(open("Perfect frames", "shot_frame"));
  const auto isStill = [] { return engine::time::scale() == 0; };
  for (int i = 0; i < 3; ++i) {
    ASSERT_TRUE(press("next"));
    const std::string stroke = dynamic_cast<engine::ui::Text&>(engine::currentScene().root().need("shotName")).text;
    ASSERT_TRUE(press("Play the stroke"));
    ASSERT_TRUE(engine::runUntil(isStill, 300)) << stroke;
    const engine::AnimatorState shown = figure("testBatsman").state();
    EXPECT_TRUE(shown.is(stroke)) << shown.path;
    EXPECT_GT(shown.time, 0.1f);
    EXPECT_LT(shown.time, 0.9f);
  }
  pressBack();
  EXPECT_TRUE(reach("devtools"));
  EXPECT_FALSE(isStill());
}

TEST_F(TestScenes, TheSmallTestsFindOutWhatTheySay) {
  ASSERT_TRUE(open("A test yard", "test_yard"));
  engine::Object& root = engine::currentScene().root();
  const auto fromBar = [&] {
    const engine::vec3 hand = figure("holder").jointInWorld(engine::Joint::handL).position;
    return glm::distance(hand, root.need("leftHandTarget").position());
  };
  EXPECT_LT(fromBar(), 0.05f);
  ASSERT_TRUE(press("hands"));
  engine::runFrames(5);
  EXPECT_GT(fromBar(), 0.2f);
  ASSERT_TRUE(press("One more number"));
  engine::runFrames(5);
  const std::string found = textsBelow(root, "|");
  EXPECT_NE(found.find("The tree of the stand: stumps, bails."), std::string::npos) << found;
  EXPECT_EQ(found.find("Numbers: |"), std::string::npos) << found;
  pressBack();
  EXPECT_TRUE(reach("devtools"));
}

TEST_F(TestScenes, TheBackKeyLeadsToTheToolsAgain) {
  engine::openScene("devtools");
  for (const char* tool : {"Movements", "Two elevens", "Widgets", "Contests by access code",
                           "Leaders of the game services", "Test buttons", "Invitations to the contests"}) {
    engine::runFrames(60);
    ASSERT_TRUE(press(tool)) << tool;
    engine::runFrames(60);
    pressBack();
  }
  engine::runFrames(60);
  EXPECT_TRUE(press("Open the game"));
  EXPECT_FALSE(engine::quitting());
}
