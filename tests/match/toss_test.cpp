#include "match/toss_controller.hpp"

#include <gtest/gtest.h>

#include "engine/random.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "match/game_manager.hpp"
#include "new_match.hpp"
#include "pvp/pvp_manager.hpp"

namespace {

struct TossTest : testing::Test {
  TossTest() { newMatch(GameMode::quick, Mode::FULLGAME, 5).isWatched = false; }
  ~TossTest() override { engine::openEmptyScene(); }

  /// Until the winner may choose; the seconds that it took.
  float toss(std::uint64_t seed) {
    engine::matchRandom().reseed(seed);
    engine::openScene("GameScene");
    const double start = engine::time::real();
    EXPECT_TRUE(engine::runUntil([] { return engine::time::scale() == 0; }, 60 * 20));
    return static_cast<float>(engine::time::real() - start);
  }
  static engine::ui::Button* shown(std::string_view name) {
    auto* found = dynamic_cast<engine::ui::Button*>(Toss_Controller::instance->object.find(name));
    return found && found->isActive() ? found : nullptr;
  }
};

}  // namespace

TEST_F(TossTest, EitherSideMayWinAndTheWinnerChooses) {
  int won = 0, lost = 0;
  for (std::uint64_t seed = 1; seed < 9; ++seed) {
    EXPECT_NEAR(toss(seed), 12.92f, 0.3f);
    EXPECT_TRUE(Toss_Controller::instance->SelectedBtn) << "a call is made where nobody makes it";
    const Toss_Controller& controller = *Toss_Controller::instance;
    EXPECT_EQ(dynamic_cast<engine::ui::Text&>(controller.object.need("coinFaceText")).text,
              controller.headSelected == controller.tossWon ? "HEADS" : "TAILS");
    bool bats = seed % 2 == 0;
    if (Toss_Controller::instance->tossWon) {
      ++won;
      shown(bats ? "WonBatBtn" : "WonBowlBtn")->press();
    } else {
      ++lost;
      bats = shown("LostBatBtn");
      EXPECT_NE(bats, shown("LostBowlBtn") != nullptr);
      shown(bats ? "LostBatBtn" : "LostBowlBtn")->press();
    }
    EXPECT_TRUE(engine::runUntil([] { return GameManager::isMatchRunning(); }, 120));
    EXPECT_EQ(Match::mmd->userBatsFirst, bats);
  }
  EXPECT_GT(won, 0);
  EXPECT_GT(lost, 0);
}

TEST_F(TossTest, LostInACardMatchGoesOnByItself) {
  int lost = 0;
  for (std::uint64_t seed = 1; seed < 9 && lost < 2; ++seed) {
    engine::matchRandom().reseed(seed);
    engine::openScene("GameScene");
    engine::runFrames(30);  // the user has the call
    PvPManager::instance->isUserPlayingPvPMode = true;
    EXPECT_TRUE(engine::runUntil([] { return engine::time::scale() == 0; }, 60 * 20));
    PvPManager::instance->isUserPlayingPvPMode = false;
    if (Toss_Controller::instance->tossWon) {
      engine::time::setScale(1);
      continue;
    }
    ++lost;
    EXPECT_TRUE(engine::runUntil([] { return GameManager::isMatchRunning(); }, 150));
    EXPECT_FALSE(Match::mmd->tossWon);
  }
  EXPECT_GT(lost, 0);
}
