#include "../match/match_world.hpp"
#include "devtools/finger.hpp"
#include "devtools/reduce_heirarchy.hpp"
#include "engine/graphics/light.hpp"
#include "engine/graphics/renderer.hpp"
#include "engine/time.hpp"
#include "fielding/player.hpp"
#include "match/match.hpp"
#include "teams/team.hpp"

namespace {

struct Overlays : MatchWorld, Finger {
  /// Starts a match and opens one of the overlays over it.
  void openMatch(std::string_view overlay) {
    engine::openScene("devtools");
    engine::runFrames(30);
    ASSERT_TRUE(press("Test data and small tests"));
    ASSERT_TRUE(press(overlay));
    open(Mode::CHASETARGET, 5);
    script->balls = times(30, "0");
    ASSERT_TRUE(playBalls(1));
  }
  static std::string shaderOfBatsman() {
    const Player& batsman = *Match::mmd->currentInnings->battingTeam->currentBatsman;
    for (const auto* part : batsman.object.allBelow<engine::SkinnedRenderer>())
      if (part->material()) return part->material()->shader;
    return {};
  }
};

}  // namespace

TEST_F(Overlays, TheMatchStandsStillWhileTheGlowIsTuned) {
  openMatch("Glow of the lamps");
  ASSERT_TRUE(press("E"));
  EXPECT_EQ(engine::time::scale(), 0);
  ASSERT_TRUE(press("E"));
  EXPECT_EQ(engine::time::scale(), 1);
}

TEST_F(Overlays, TheMainLightOfAMatchGoesOutAndOn) {
  openMatch("Main light");
  ASSERT_TRUE(engine::findObject("mainLight"));
  ASSERT_TRUE(press("E"));
  EXPECT_FALSE(engine::findObject("mainLight"));
  EXPECT_EQ(engine::environment().sunIntensity, 0) << "the sky's sun would shine in its place";
  ASSERT_TRUE(press("E"));
  EXPECT_TRUE(engine::findObject("mainLight"));
  EXPECT_GT(engine::environment().sunIntensity, 0);
}

TEST_F(Overlays, OneSceneAfterTheOtherOpens) {
  engine::openScene("devtools");
  engine::runFrames(30);
  ASSERT_TRUE(press("Test data and small tests") && press("Next scene"));
  for (const char* scene : {"clips", "line_up", "gallery", "devtools", "clips"}) {
    ASSERT_TRUE(press("GoTo Next"));
    EXPECT_TRUE(reach(scene)) << scene;
  }
}

TEST_F(Overlays, ABatsmanWithoutLightGetsItBack) {
  openMatch("Performance");
  ASSERT_TRUE(press("Performance"));
  ASSERT_EQ(shaderOfBatsman(), "figure");
  ASSERT_TRUE(press("The batsman's light"));
  EXPECT_EQ(shaderOfBatsman(), "flat");
  ASSERT_TRUE(press("The batsman's light"));
  EXPECT_EQ(shaderOfBatsman(), "figure");
}

TEST(ReducedTree, KeepsWhatIsSeenAndEndsAlsoWithTheEmptyOnesBelowIt) {
  engine::Object& root = *new engine::Object("root", &engine::openEmptyScene().root());
  engine::Object& bin = *new engine::Object("bin", &root);
  engine::Object& stand = *new engine::Object("stand", &root);
  auto& seat = *new engine::Object("seat", &stand);
  seat.add<engine::MeshRenderer>();
  new engine::Object("inner", new engine::Object("empty", &stand));
  auto& tool = root.add<ReduceHeirarchy>();
  tool.clearHierarchyB = true;
  tool.deleteParent = &bin;
  engine::runFrames(10);
  EXPECT_EQ(stand.childCount(), 1);
  EXPECT_EQ(bin.childCount(), 2);
  EXPECT_EQ(seat.parent(), &stand);
}
