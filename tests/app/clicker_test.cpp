#include "devtools/clicker.hpp"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/log.hpp"

namespace {

struct Clicks : testing::TestWithParam<int> {
  Clicks() { engine::logPrints = false; }
};

/// With CLICKS=20000 for a long look; --gtest_random_seed then chooses other ways through the game.
TEST_P(Clicks, BreakNothingAndAlwaysFindAWayOn) {
  const char* const asked = std::getenv("CLICKS");
  const int clicks = asked ? std::atoi(asked) : 1500;
  Clicker clicker(GetParam() + (asked ? 4 * testing::UnitTest::GetInstance()->random_seed() : 0));
  clicker.openGame();
  for (int i = 0; i < clicks && !HasFailure(); ++i) {
    clicker.step();
    // The longest that a match keeps its player waiting is a review with all its pictures.
    EXPECT_LT(clicker.secondsWithoutButton(), 180) << "nothing can be pressed any more";
  }
  EXPECT_FALSE(HasFailure()) << "after\n" << clicker.trail();
}

INSTANTIATE_TEST_SUITE_P(, Clicks, testing::Range(1, 5));

}  // namespace
