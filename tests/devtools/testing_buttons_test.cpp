#include "cards/bags.hpp"
#include "core/debugging/testing_manager.hpp"
#include "devtools/finger.hpp"
#include "economy/economy_manager.hpp"
#include "economy/prices/economy_config.hpp"
#include "engine/animation/animator.hpp"
#include "game.hpp"

namespace {

struct TestingButtons : Game, Finger {
  TestingButtons() {
    engine::openScene("devtools");
    engine::runFrames(30);
    EXPECT_TRUE(press("Test buttons"));
    engine::runFrames(30);
  }
  static void pressAll(std::initializer_list<const char*> buttons) {
    for (const char* button : buttons) {
      ASSERT_TRUE(press(button)) << button;
      engine::runFrames(30);
    }
  }
};

}  // namespace

TEST_F(TestingButtons, ABagWhoseSlotIsTakenIsOnlyOffered) {
  const PVPBagsManager& bags = *PVPBagsManager::instance;
  pressAll({"Pro bag", "DISCARD"});
  EXPECT_TRUE(bags.isProSlotOpen());
  pressAll({"Pro bag", "CLAIM", "OKAY"});
  EXPECT_FALSE(bags.isProSlotOpen());
  const std::string since = bags.infoOf(CricketBagIds::probag).startTime;
  pressAll({"Pro bag", "CLAIM", "UNLOCK"});
  EXPECT_TRUE(bags.isThereAnyOfferForBags);
  EXPECT_EQ(bags.offerBagType, CricketBagIds::probag);
  EXPECT_EQ(bags.infoOf(CricketBagIds::probag).startTime, since);
}

TEST_F(TestingButtons, AskTheServicesThatTheyName) {
  TestingManager& tests = *TestingManager::instance;
  tests.enableInterstitialAd = false;
  pressAll({"Ads on or off"});
  EXPECT_FALSE(tests.enableVideoAd || tests.enableInterstitialAd);
  pressAll({"Ads on or off"});
  EXPECT_TRUE(tests.enableVideoAd && tests.enableInterstitialAd);

  EconomyManager& economy = *EconomyManager::instance;
  int fees = 0, rewards = 0;
  economy.OnEntryFeeDeduction.join(*EconomyConfig::instance, [&fees](const Wallet&, bool) { ++fees; });
  economy.OnMatchReward.join(*EconomyConfig::instance, [&rewards](const Wallet&) { ++rewards; });
  pressAll({"Entry fee of a realtime match", "Reward of a tied realtime match"});
  EXPECT_EQ(fees, 1);
  EXPECT_EQ(rewards, 1);
  pressAll({"Send all transactions", "Fetch the prices", "Fetch the promotions", "Log the server's time",
            "Fetch the leaders of the cards", "http or https"});
  EXPECT_FALSE(tests.useHttps);
}

TEST_F(TestingButtons, TheFielderTurnsAfterTheBallAndThenToTheStumps) {
  const engine::Object& root = engine::currentScene().root();
  const engine::Object &fielder = root.need("fielder"), &wicket = root.need("wicket");
  const auto isFacing = [&](const engine::Object& place) {
    return engine::angleBetween(fielder.forward(), place.position() - fielder.position()) < 3;
  };
  ASSERT_TRUE(isFacing(wicket));
  pressAll({"Follow the ball"});
  EXPECT_TRUE(engine::runUntil([&] { return isFacing(root.need("interceptPoint")); }, 1200));
  EXPECT_TRUE(engine::runUntil([&] { return isFacing(wicket); }, 600));

  const auto& model = root.need("playerAnim").component<engine::Animator>();
  EXPECT_EQ(model.state().path, "FieldingMachine.Idle");
  pressAll({"Neutral fielder"});
  EXPECT_EQ(model.state().path, "Stand");
}
