#include "contests/cash_league_contest_handler.hpp"
#include "contests/cl_login_manager.hpp"
#include "devtools/finger.hpp"
#include "game.hpp"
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

TEST_F(ContestScreens, LeadFromTheMenuIntoAMatchInFourPresses) {
  ASSERT_TRUE(engine::runUntil([] { return CLLoginManager::instance->isUserLoggedInCL; }, 600));
  ASSERT_TRUE(press("contests") && isSeen("6's KING"));
  EXPECT_TRUE(isSeen("Player"));
  engine::runFrames(60);
  ASSERT_TRUE(press("contestCampaign") && isSeen("NOW LIVE"));
  ASSERT_TRUE(press("active") && isSeen(" in a match of"));
  ASSERT_TRUE(press("next") && reach("GameScene"));
}

}  // namespace
