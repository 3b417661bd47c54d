#include "economy/ads/in_match_offers.hpp"

#include "../match/match_world.hpp"
#include "ballplay/played_match.hpp"
#include "devtools/finger.hpp"
#include "match/match.hpp"
#include "match/score/over.hpp"

struct InMatchOffers : MatchWorld, Finger {};

TEST_F(InMatchOffers, AFreeHitIsOfferedOnceInEachBlockOfOvers) {
  open(Mode::FULLGAME, 10);
  script->balls = times(120, "0");
  ASSERT_TRUE(playUntil([] { return GameManager::isMatchRunning(); }));
  const auto& panel = ForcedFreeHit::FFH->object.need("FreeHitPanel");
  std::vector<int> overs;
  while (!isOver()) {
    engine::runFrame();
    const int over = innings().overManager->currentOver->overNo;
    if (panel.isShown() && press("Free hit")) overs.push_back(over);
  }
  EXPECT_EQ(overs, (std::vector{1, 6}));
}

TEST(FreeHit, CanBeTakenUntilTheBallIsReleased) {
  PlayedMatch match{Kova::Core::Common::ControlType::JOYSTICK_PRO};
  match.innings().isAIBatting = false;
  Match::mmd->powers.toshowFreeHitPanel = true;  // he has not taken the free hit of this match yet
  ASSERT_TRUE(match.runTo(InningStates::Umpire) && match.runTo(InningStates::bowlerRuning));
  engine::runFrames(60);
  ASSERT_TRUE(Finger::press("Free hit"));
  ASSERT_TRUE(match.runTo(InningStates::ballDelivered));
  EXPECT_TRUE(match.ball().ballchar->isNoBall);
}
