#include <gtest/gtest.h>

#include "engine/preferences.hpp"
#include "engine/random.hpp"
#include "engine/scene.hpp"
#include "fielding/field_arrangement.hpp"
#include "fielding/field_manager.hpp"
#include "fielding/field_view.hpp"
#include "hud/match_summary.hpp"
#include "match/day_system.hpp"
#include "match/game_manager.hpp"
#include "match/innings.hpp"
#include "match/over_management.hpp"
#include "match/save_mode.hpp"
#include "match/score_book.hpp"
#include "match/scripted_match.hpp"
#include "match/team.hpp"
#include "new_match.hpp"
#include "presentation/cut_scene_manager.hpp"

namespace {

/// A match whose balls are scripted, from the toss on.
struct MatchWorld : testing::Test {
  MatchWorld() { startServices(); }
  ~MatchWorld() override {
    Match::mmd->isWatched = false;
    SaveMode::instance->isUserPlayingSaveMode = false;
    SaveMode::DeleteSavedMatchKeys(SaveMode::currentMatchKey);
    SaveMode::currentMatchKey.clear();
  }

  void open(Mode kind, int overs, const std::shared_ptr<GameMode>& mode = GameMode::quick) {
    newMatch(mode, kind, overs).weatherProbability = -1;
    enter();
  }
  void enter() {
    engine::openScene("GameScene");
    script = &(new engine::Object("script", &engine::currentScene().root()))->add<ScriptedMatch>();
  }
  bool playUntil(const std::function<bool()>& condition) { return engine::runUntil(condition, 3'000'000); }
  static bool isOver() { return MatchSummary::ms && MatchSummary::ms->isMatchSummaryActive; }
  bool playToTheEnd() { return playUntil(isOver); }
  bool playToFirstBall() {
    return playUntil([] { return GameManager::isMatchRunning() && !Match::mmd->currentInnings->inningsJustStarted; });
  }

  static std::vector<std::string> times(int count, const std::string& ball) {
    return std::vector<std::string>(static_cast<std::size_t>(count), ball);
  }
  static Innings& innings() { return *Match::mmd->currentInnings; }

  ScriptedMatch* script = nullptr;
};

}  // namespace

TEST_F(MatchWorld, FullMatchRunsFromTossToResult) {
  open(Mode::FULLGAME, 5);
  ASSERT_TRUE(playToTheEnd());
  const Match& match = *Match::mmd;
  EXPECT_EQ(match.currentInnings, match.secondInnings());
  EXPECT_EQ(match.target, match.firstInnings()->overManager->totalRuns + 1);
  EXPECT_EQ(match.firstInnings()->overManager->totalOvers(), 5);
}

TEST_F(MatchWorld, OneThatIsLeftInMidBallLeavesTheNextAlone) {
  for (int match = 0; match < 2; ++match) {
    Match::mmd->isWatched = true;
    open(Mode::FULLGAME, 2, GameMode::tournament);
    script->object.destroy();
    engine::runFrames(60);
    ASSERT_TRUE(playUntil([] {
      const auto& current = Match::mmd->currentInnings;
      return current && current->inningStates() == InningStates::ballHitTravelling;
    }));
  }
}

TEST_F(MatchWorld, TheSameSeedGivesTheSameMatchAgain) {
  std::string cards[2];
  for (std::string& played : cards) {
    engine::matchRandom().reseed(7);
    Match::mmd->isWatched = true;
    open(Mode::FULLGAME, 2, GameMode::tournament);
    script->object.destroy();
    ASSERT_TRUE(playToTheEnd());
    played = scorecards();
  }
  EXPECT_EQ(cards[0], cards[1]);
}

TEST_F(MatchWorld, ChaseEndsWhenItIsDecided) {
  const struct {
    const char* what;
    std::vector<std::string> balls;
    int ballsBowled;
    bool won;
  } cases[] = {
      {"the target is reached", {"6", "0", "4", "Wd", "1", "6"}, 5, true},
      {"the overs are used up", times(30, "0"), 30, false},
      {"the available wickets are gone", times(12, "W"), 3, false},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    open(Mode::CHASETARGET, 5, GameMode::quick);
    ASSERT_TRUE(playToFirstBall());
    Match::mmd->target = 12;
    script->balls = c.balls;
    ASSERT_TRUE(playToTheEnd());
    EXPECT_EQ(innings().overManager->TotalBallsBowled, c.ballsBowled);
    EXPECT_EQ(MatchSummary::ms->isWin, c.won);
  }
}

TEST_F(MatchWorld, BatsmenChangeEndsAfterAnOver) {
  open(Mode::FULLGAME, 5);
  script->balls = times(7, "0");
  ASSERT_TRUE(playToFirstBall());
  const Player* striker = innings().battingTeam->currentBatsman;
  ASSERT_TRUE(playUntil([] { return innings().overManager->TotalBallsBowled == 7; }));
  EXPECT_EQ(innings().battingTeam->runner.get(), striker);
}

TEST_F(MatchWorld, TestEndsWithItsFifthDay) {
  open(Mode::TEST, 15, GameMode::testMatch);
  script->balls = times(5 * 15 * 6, "0");
  ASSERT_TRUE(playToTheEnd());
  EXPECT_EQ(innings().inningIndex, 0);
  EXPECT_EQ(innings().overManager->totalOvers(), 75);
  EXPECT_TRUE(MatchSummary::ms->isTie);
}

TEST_F(MatchWorld, TestWhoseLastOverEndsAnInningsIsOver) {
  open(Mode::TEST, 15, GameMode::testMatch);
  script->balls = times(75 * 6 - 10, "0");
  for (int i = 0; i < 10; ++i) script->balls.push_back("W");
  ASSERT_TRUE(playToTheEnd());
  EXPECT_EQ(innings().inningIndex, 0);
  EXPECT_EQ(innings().wicketsFallen, 10);
}

TEST_F(MatchWorld, BallInPlayCountsBeforeADeclaration) {
  open(Mode::TEST, 15, GameMode::testMatch);
  script->balls = {"4"};
  ASSERT_TRUE(playToFirstBall());
  ASSERT_TRUE(playUntil([] { return innings().isBallInPlay(); }));
  innings().declaredInnings = innings().isComplete = true;
  ASSERT_TRUE(playUntil([] { return innings().inningIndex == 1; }));
  EXPECT_EQ(Match::mmd->target, 5);
}

TEST_F(MatchWorld, AutoplayStopsWithTheDay) {
  open(Mode::TEST, 90, GameMode::testMatch);
  ASSERT_TRUE(playToFirstBall());
  Match::mmd->oversToSimulate = 5;
  Match::mmd->tillDayEnd = true;
  innings().testSimulate = true;
  bool& bowlerIsChosen = (*CutSceneManager::csm)[CutSceneCode::BLSL].hasShownCutScene;
  bowlerIsChosen = true;
  ASSERT_TRUE(playUntil([] { return !innings().testSimulate; }));
  EXPECT_FALSE(bowlerIsChosen) << "he had one over, long ago";
  EXPECT_EQ(DaySystem::oversRecorded(), 91);
  EXPECT_TRUE(DaySystem::isDayOver(1));
  EXPECT_EQ(DaySystem::isSessionOver(), 3);
}

TEST_F(MatchWorld, RainShortensBothInningsAndRevisesTheTargetOnce) {
  open(Mode::FULLGAME, 10);
  engine::preferences::set("weatherTestingMode", 1);  // the first innings is interrupted
  Match::mmd->weatherProbability = 100;
  SaveMode::currentMatchKey = "ATestOfRain";
  script->balls = times(500, "1");
  ASSERT_TRUE(playToFirstBall());
  ASSERT_TRUE(playUntil([] { return innings().inningIndex == 1; }));
  const int overs = Match::mmd->noOfOvers, target = Match::mmd->target;
  const int first = Match::mmd->firstInnings()->overManager->totalRuns;
  EXPECT_LT(overs, 10);
  EXPECT_EQ(first, overs * 6);
  EXPECT_GT(target, first + 1) << "the first side had planned for more overs";

  SaveMode::instance->isUserPlayingSaveMode = true;
  enter();
  ASSERT_TRUE(playToFirstBall());
  EXPECT_EQ(Match::mmd->target, target);
  EXPECT_EQ(Match::mmd->noOfOvers, overs);

  script->balls = times(500, "1");
  ASSERT_TRUE(playToTheEnd());
  EXPECT_EQ(innings().overManager->totalRuns, first);
  EXPECT_EQ(MatchSummary::ms->isWin, Match::mmd->userBatsFirst) << "as many runs are less than the target";
  EXPECT_FALSE(MatchSummary::ms->isTie);
  engine::preferences::remove("weatherTestingMode");
}

TEST_F(MatchWorld, RainAtTheEndOfAChaseLeavesAFairTarget) {
  engine::preferences::set("weatherTestingMode", 2);  // the second innings is cut short
  for (const int overs : {10, 20}) {
    open(Mode::FULLGAME, overs);
    Match& match = *Match::mmd;
    match.weatherProbability = 100;
    script->balls = times(500, "1");
    ASSERT_TRUE(playToTheEnd());
    const int runsAtThatRate = 6 * match.noOfOvers;
    EXPECT_LT(match.noOfOvers, overs);
    EXPECT_LE(match.target, runsAtThatRate) << "all wickets are in hand";
    EXPECT_GT(match.target, runsAtThatRate * 3 / 4);
  }
  engine::preferences::remove("weatherTestingMode");
}

TEST_F(MatchWorld, RainThatAnInningsDidNotLiveToSeeStaysAway) {
  open(Mode::FULLGAME, 10);
  engine::preferences::set("weatherTestingMode", 1);
  Match::mmd->weatherProbability = 100;
  script->balls = times(5, "W");
  for (const auto& dot : times(60, "0")) script->balls.push_back(dot);
  ASSERT_TRUE(playToTheEnd());
  EXPECT_EQ(Match::mmd->noOfOvers, 10);
  EXPECT_EQ(innings().overManager->totalOvers(), 10);
  EXPECT_TRUE(MatchSummary::ms->isTie);
  engine::preferences::remove("weatherTestingMode");
}

TEST_F(MatchWorld, ResumedMatchEqualsTheUninterrupted) {
  // It is left at any moment, once in `frames` on average.
  engine::Random moments(5);
  const auto play = [&](int overs, bool scripted, int frames) {
    engine::matchRandom().reseed(11);
    SaveMode::currentMatchKey = "ATestOfResuming";
    SaveMode::instance->isUserPlayingSaveMode = false;
    Match::mmd->isWatched = true;
    const auto useScript = [&] {
      if (!scripted) script->destroy();
    };
    open(Mode::FULLGAME, overs);
    useScript();
    for (int left = 0; frames > 0 && left < 50; ++left) {
      engine::runFrames(moments.range(1, 2 * frames));
      if (isOver()) break;
      if (!SaveMode::hasSavedMatch(SaveMode::currentMatchKey)) continue;
      SaveMode::instance->isUserPlayingSaveMode = true;
      Match::mmd->yourTeam = Match::mmd->opponentTeam = nullptr;
      Match::mmd->gameMode = nullptr;
      enter();
      useScript();
    }
    EXPECT_TRUE(playToTheEnd());
    return scorecards();
  };
  const std::string scripted = play(20, true, 0), played = play(5, false, 0);
  EXPECT_EQ(play(20, true, 50), scripted);
  EXPECT_EQ(play(5, false, 380), played);
  EXPECT_FALSE(SaveMode::hasSavedMatch("ATestOfResuming")) << "a match that is over cannot be resumed";
}

TEST_F(MatchWorld, ResumedMatchKeepsTheCaptainsField) {
  const auto own = [] { return FieldManager::fm->fieldArrangements.back()->fieldPositions.front(); };
  SaveMode::currentMatchKey = "ATestOfFields";
  open(Mode::FULLGAME, 5);
  ASSERT_TRUE(playToFirstBall());
  FieldView::instance->putIntoForce(FieldView::kManualArrangement);
  Match::mmd->selectedFieldingType = FieldingType::Manual;
  own()->SetPosition({31, 0, -17});
  const int balls = innings().overManager->TotalBallsBowled;
  ASSERT_TRUE(playUntil([&] { return innings().overManager->TotalBallsBowled > balls + 1; }));

  SaveMode::instance->isUserPlayingSaveMode = true;
  enter();
  ASSERT_TRUE(playToFirstBall());
  EXPECT_EQ(own()->position, engine::vec3(31, 0, -17));
  EXPECT_EQ(FieldManager::fm->currentArrangement(), FieldManager::fm->fieldArrangements.back().get());
}
