#include "economy/in_match_offers.hpp"

#include "../finger.hpp"
#include "../match/match_world.hpp"
#include "match/match.hpp"
#include "match/over.hpp"

struct InMatchOffers : MatchWorld, Finger {
  /// The overs in which the user finds the button and presses it.
  std::vector<int> pressedIn(const char* button) {
    std::vector<int> overs;
    const auto& panel = ForcedFreeHit::FFH->object.need(button);
    while (!isOver()) {
      engine::runFrame();
      if (!panel.isShown()) continue;
      const int over = innings().overManager->currentOver->overNo;
      if (press(button)) overs.push_back(over);
    }
    return overs;
  }
};

TEST_F(InMatchOffers, OpenWithEachBlockOfOvers) {
  for (const char* button : {"FreeHitPanel", "PerfectOverPanel"}) {
    open(Mode::FULLGAME, 10);
    script->balls = times(120, "0");
    ASSERT_TRUE(playUntil([] { return GameManager::isMatchRunning(); }));
    EXPECT_EQ(pressedIn(button), (std::vector{1, 6})) << button;
  }
}
