#include <gtest/gtest.h>

#include "engine/input.hpp"
#include "engine/scene.hpp"
#include "fielding/player.hpp"
#include "game.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/player_data.hpp"
#include "match/scripted_match.hpp"
#include "match/team.hpp"
#include "presentation/cameras/cam_manager.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"

using enum CutSceneCode;

namespace {

/// Somebody watches a match whose balls are written down, up to the cutscene that he wants to see.
struct BetweenBalls : Game {
  BetweenBalls() {
    engine::setHeadless(false);
    newMatch(GameMode::quick, Mode::FULLGAME, 5).isWatched = true;
    Match::mmd->weatherProbability = -1;
    engine::openScene("GameScene");
    script = &(new engine::Object("script", &engine::currentScene().root()))->add<ScriptedMatch>();
    engine::runFrames(2);  // the queue knows its cutscenes
  }
  ~BetweenBalls() override { engine::setHeadless(true); }

  bool playTo(CutSceneCode code) const {
    script->setEnabled(true);
    const bool comes = engine::runUntil([=] { return plays(code); }, 60 * 600);
    script->setEnabled(false);
    (*CutSceneManager::csm)[code].cutSceneEnded = false;  // the script has no patience
    return comes;
  }
  static bool plays(CutSceneCode code) {
    return CutSceneManager::csm->activeCutScene == &(*CutSceneManager::csm)[code];
  }
  static void tap() {
    engine::input::touch(0, engine::TouchPhase::began, {640, 300});
    engine::runFrames(2);
    engine::input::touch(0, engine::TouchPhase::ended, {640, 300});
    engine::runFrames(3);
  }

  ScriptedMatch* script;
};

}  // namespace

TEST_F(BetweenBalls, AWicketIsCelebratedAndTheNextManTakesGuard) {
  script->balls = {"0", "1", "W"};
  ASSERT_TRUE(playTo(WTCN));
  for (const CutSceneCode code : {WTCN, BTOT}) {
    ASSERT_TRUE(engine::runUntil([=] { return plays(code); }, 60 * 10)) << nameOf(code);
    tap();
    EXPECT_TRUE(plays(code)) << nameOf(code) << " ends at a touch that was meant for what came before";
    engine::runFrames(12);
    tap();
    EXPECT_FALSE(plays(code)) << nameOf(code) << " cannot be skipped";
  }

  const Innings& innings = *Match::mmd->currentInnings;
  ASSERT_TRUE(engine::runUntil([&] { return innings.inningStates() == InningStates::bowlerWaiting; }, 60 * 60));
  engine::runFrames(2);
  for (const Player* batsman : innings.battingTeam->batsmen()) {
    EXPECT_FALSE(batsman->data->isOut());
    EXPECT_LT(glm::length(batsman->object.position()), 15) << "he is not at his crease";
  }
  for (const auto& fielder : innings.bowlingTeam->rosterPlayers)
    EXPECT_LT(glm::length(fielder->object.position()), 90) << "he is still out of the ground";
  EXPECT_EQ(innings.ballCount, 0);
  EXPECT_GE(innings.wicketCelebrationCount, 6) << "the next wickets go without a celebration";
}
