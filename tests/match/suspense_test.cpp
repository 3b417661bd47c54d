#include "match/suspense.hpp"

#include <gtest/gtest.h>

#include <algorithm>
#include <initializer_list>
#include <iterator>

#include "match/match.hpp"
#include "match_world.hpp"

TEST(Suspense, IsWhatHangsOnTheNextBall) {
  constexpr float kPace = 1.5f, kStay = 20;
  struct {
    const char* situation;
    Chase chase;
    float least, most;
  } const cases[] = {
      {"a tight last over", {12, 6, 4, kPace, kStay}, 0.7f, 1},
      {"four needed from the last ball", {4, 1, 4, kPace, kStay}, 0.9f, 1},
      {"seven needed from the last ball", {7, 1, 4, kPace, kStay}, 0, 0.05f},
      {"the last pair needs a few", {3, 12, 1, kPace, kStay}, 0.7f, 1},
      {"the first ball of a chase", {180, 120, 10, kPace, kStay}, 0.1f, 0.35f},
      {"as good as won", {10, 60, 8, kPace, kStay}, 0, 0.05f},
      {"as good as lost", {90, 18, 5, kPace, kStay}, 0, 0.05f},
      {"won", {0, 6, 4, kPace, kStay}, 0, 0},
      {"no balls left", {3, 0, 4, kPace, kStay}, 0, 0},
      {"the last pair holds out for a draw", {200, 12, 1, 0.5f, 60, true}, 0.7f, 1},
      {"a certain draw", {200, 12, 8, 0.5f, 60, true}, 0, 0.05f},
  };
  for (const auto& c : cases) {
    EXPECT_GE(c.chase.suspense(), c.least) << c.situation;
    EXPECT_LE(c.chase.suspense(), c.most) << c.situation;
  }
}

struct SuspenseOfMatch : MatchWorld {
  struct Batted {
    int count;
    const char* ball;
  };
  /// Plays a Test with days of six overs. In each innings so many balls are bowled, and then all get out.
  void openShortTest(std::initializer_list<Batted> all) {
    open(Mode::TEST, 15, GameMode::testMatch);
    Match::mmd->noOfOvers = 6;
    for (const Batted& batted : all) {
      std::ranges::copy(times(batted.count, batted.ball), std::back_inserter(script->balls));
      std::ranges::copy(times(Innings::kAllOut, "W"), std::back_inserter(script->balls));
    }
    ASSERT_TRUE(playToFirstBall());
  }
};

TEST_F(SuspenseOfMatch, ALowTargetIsNotTense) {
  open(Mode::CHASETARGET, 20);
  Match::mmd->target = 60;
  ASSERT_TRUE(playToFirstBall());
  EXPECT_LT(suspense(), 0.1f);
}

TEST_F(SuspenseOfMatch, SidesBatFastInAShortTest) {
  openShortTest({{50, "2"}, {50, "2"}, {15, "2"}});
  ASSERT_TRUE(playUntil([] { return innings().inningIndex == 3 && !innings().inningsJustStarted; }));
  EXPECT_GT(suspense(), 0.15f) << "31 runs to win in the last overs";
}

TEST_F(SuspenseOfMatch, ALastPairThatIsFarBehindMaySaveATest) {
  openShortTest({{20, "0"}, {50, "2"}, {64, "0"}});
  ASSERT_TRUE(playUntil([] { return innings().inningIndex == 2 && innings().wicketsFallen == 9; }));
  EXPECT_GT(suspense(), 0.5f) << "in the last over";
}
