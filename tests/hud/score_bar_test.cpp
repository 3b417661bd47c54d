#include <gtest/gtest.h>

#include "../fielding/hits.hpp"
#include "../match/match_world.hpp"
#include "../texts.hpp"
#include "core/player/user_preferences.hpp"
#include "devtools/finger.hpp"
#include "engine/text.hpp"
#include "hud/game_hud.hpp"
#include "match/in_play.hpp"
#include "score/over_management.hpp"

namespace {

/// All that the bar tells of the score.
std::string scoreBar() {
  const GameHUD& hud = *GameHUD::instance;
  std::string all = hud.score.text + hud.currentOvers.text;
  for (const auto* text : {&hud.batman1Runs, &hud.batman1Balls, &hud.wicketsTakenAndRunsGiven, &hud.secondryMsg})
    all += " " + text->text;
  for (const auto* ball : hud.runsScored) all += "|" + ball->text;
  return all;
}

}  // namespace

TEST(ScoreBar, CountsABoundaryOnceAndFromTheRopeOn) {
  const Hit four{"drive", 40, 3, 34}, six{"slog", 20, 40, 38};
  const struct {
    Hit hit;
    const char* total;
  } balls[]{{four, "4/0"},  {six, "10/0"}, {four, "14/0"},
            {four, "18/0"}, {six, "24/0"}, {six, "30/0"}};  // a whole over
  HitWorld ground;
  UserPreferences::p->setReplay(false);
  for (const auto& [hit, total] : balls) {
    SCOPED_TRACE(total);
    ground.hit(hit);
    ASSERT_TRUE(engine::runUntil([] { return ball().ballchar->reachedBoundary; }, 900));
    const std::string seen = scoreBar();
    EXPECT_TRUE(seen.starts_with(engine::text::replaced(total, "/", "-"))) << seen;

    Finger::pressBack();
    engine::runFrames(30);
    EXPECT_TRUE(isSeen(total)) << "the pause screen tells another score";
    ASSERT_TRUE(Finger::press("Resume"));
    EXPECT_TRUE(engine::runUntil(
        [&] {
          EXPECT_EQ(scoreBar(), seen);
          return innings().overManager->lastBall == ball().ballchar;
        },
        900));
    engine::runFrame();
    EXPECT_EQ(scoreBar(), seen);
    ASSERT_TRUE(engine::runUntil([] { return isIn(InningStates::beginState); }, 900));
  }
}

TEST_F(MatchWorld, ANoBallThatWinsTheMatchPromisesNoFreeHit) {
  open(Mode::CHASETARGET, 5);
  script->balls = {"0", "Nb", "0", "Nb+4"};
  ASSERT_TRUE(playBalls(2));
  EXPECT_TRUE(isSeen("FREE HIT", 60));
  Match::mmd->target = 5;
  ASSERT_TRUE(playToTheEnd());
  EXPECT_FALSE(isSeen("FREE HIT", 1)) << seen();
}
