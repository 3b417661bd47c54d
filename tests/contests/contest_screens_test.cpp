#include "contests/cash_league_contest_handler.hpp"
#include "contests/cl_login_manager.hpp"
#include "core/scenes.hpp"
#include "devtools/finger.hpp"
#include "game.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/scripted_match.hpp"
#include "texts.hpp"

namespace {

struct ContestScreens : testing::Test, Finger {
  ContestScreens() { startGame(); }
  static std::string seen() {
    std::string all;
    for (const engine::ui::Screen* screen : engine::ui::shownScreens()) all += textsBelow(*screen, "|");
    return all;
  }
  static bool isSeen(std::string_view text) {
    return engine::runUntil([text] { return seen().find(text) != std::string::npos; }, 600);
  }
};

TEST_F(ContestScreens, LeadInFourPressesToAMatchWhoseScoreStandsOnTheBoard) {
  ASSERT_TRUE(engine::runUntil([] { return CLLoginManager::instance->isUserLoggedInCL; }, 600));
  ASSERT_TRUE(press("contests") && isSeen("6's KING"));
  EXPECT_TRUE(isSeen("Player"));
  engine::runFrames(60);
  ASSERT_TRUE(press("contestCampaign") && isSeen("NOW LIVE"));
  ASSERT_TRUE(press("active") && isSeen(" in a match of"));
  ASSERT_TRUE(press("next"));
  const auto play = [] {
    const auto hasBegun = [] {
      const auto& innings = Match::mmd->firstInnings();
      return engine::sceneName() == scenes::match && innings && innings->isStarted && !innings->isComplete;
    };
    ASSERT_TRUE(engine::runUntil(hasBegun, 3600));
    auto& script = Match::mmd->object.add<ScriptedMatch>();
    script.balls.assign(12, "6");
    EXPECT_TRUE(engine::runUntil([] { return Match::mmd->firstInnings()->isComplete; }, 20000));
    script.destroy();  // it would press "Next"
    EXPECT_TRUE(isSeen("#1|PLAYER|") && isSeen("|₹500|")) << seen();
  };
  play();

  ASSERT_TRUE(press("playAgain"));
  play();
  ASSERT_TRUE(press("Contests") && reach(scenes::menu));
  EXPECT_TRUE(isSeen("6's KING")) << "the contests are open again";
  pressBack();
  EXPECT_TRUE(Finger::press("quickMatch"));
}

}  // namespace
