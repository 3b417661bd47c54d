#include "card_player.hpp"
#include "core/gpg_login_manager.hpp"
#include "devtools/finger.hpp"
#include "engine/files.hpp"
#include "texts.hpp"

namespace {

namespace server = engine::local_server;

/// Somebody who has never seen his cards, and who presses whatever the game points at.
struct FirstEleven : testing::Test, Finger, CardPlayer {
  FirstEleven() { start(); }
  ~FirstEleven() override { server::reset(); }

  static void start() {
    startGame();
    signIn();
  }
  static bool openSquad() {
    const bool isOpen = press("My team");
    wait();
    return isOpen;
  }
  static std::string hint() {
    const engine::Object& panel = engine::currentScene().root().need("ftueHint");
    return panel.isActive() ? textOf("ftueText", panel) : "";
  }
  static bool obey() {
    engine::runFrames(10);  // for the movement to be seen
    for (Button* button : openButtons())
      if (button->localPose().scale.x > 1.001f) return tap(*button), true;
    return false;
  }
  /// Until the hint has that word; false where nothing leads there.
  static bool obeyUntil(std::string_view word) {
    for (int presses = 0; presses < 40; ++presses) {
      if (hint().find(word) != std::string::npos) return true;
      if (!obey()) return false;
    }
    return false;
  }
};

TEST_F(FirstEleven, IsMadeByWhoeverPressesWhatIsPointedAt) {
  ASSERT_TRUE(openSquad() && press("Next") && press("close")) << "he may also leave";
  ASSERT_TRUE(openSquad() && press("Build my team")) << "and is asked again";
  ASSERT_TRUE(obeyUntil("all-rounders")) << hint();

  reopenGame();
  start();
  ASSERT_TRUE(openSquad());
  EXPECT_NE(hint().find("all-rounders"), std::string::npos) << "his eight men are still there";
  ASSERT_TRUE(obeyUntil("Captain")) << hint();
  ASSERT_TRUE(obeyUntil("Swap")) << hint();
  pressBack();
  EXPECT_EQ(dialog(), "Do you really want to quit the tutorial?");
  pressBack();
  EXPECT_NE(hint().find("Swap"), std::string::npos) << "he goes on";
  pressBack();
  ASSERT_TRUE(press("QUIT") && openSquad());
  ASSERT_TRUE(obeyUntil("Save")) << hint();

  server::replace("v2/teamUpdate", [](const server::Request&) { return server::answer("{}"); });
  ASSERT_TRUE(obey());
  wait();
  EXPECT_NE(dialog().find("Not able to save your team!"), std::string::npos) << dialog();
  ASSERT_TRUE(press("OKAY") && press("back") && openSquad());
  server::reset();
  ASSERT_TRUE(obey()) << "what has failed can be tried again";
  wait();
  ASSERT_TRUE(press("OKAY"));
  EXPECT_TRUE(PvPManager::IsTeamSetupDone() && cards().yourTeam);
  ASSERT_TRUE(obeyUntil("play") && obey());
  EXPECT_EQ(hint(), "");
}

TEST_F(FirstEleven, ComesRightForWhoeverBeganItHisOwnWay) {
  ASSERT_TRUE(openSquad() && press("Next") && press("Build my team"));
  const auto addOne = [] {
    for (Button* button : openButtons())
      if (button->name == "addRemove" && button->icon == "icon/plus") return tap(*button), true;
    return false;
  };
  for (const char* tab : {"Bowlers", "All-round", "Batters"}) {
    ASSERT_TRUE(press(tab));
    while (dialog().empty() && addOne()) {
    }
    press("OKAY");  // his eleven is full, and has no keeper
  }
  ASSERT_TRUE(obeyUntil("Save")) << hint();
  ASSERT_TRUE(obey());
  wait();
  EXPECT_TRUE(PvPManager::IsTeamSetupDone()) << dialog();
}

TEST_F(FirstEleven, OutlivesALoginWhoseCardsDoNotCome) {
  ASSERT_TRUE(openSquad() && press("Next") && press("Build my team") && obeyUntil("all-rounders"));
  engine::files::remove(PvPManager::cardFile());  // or he would play on with those
  GPGLoginManager::OnLogout.raise();
  wait();
  server::replace("v2/cardCollection", [](const server::Request&) { return server::answer("{}"); });
  reopenGame();
  start();
  openSquad();
  engine::runUntil([] { return press("OKAY") || press("OK"); }, 300);

  server::reset();
  engine::runFrames(130);
  ASSERT_TRUE(openSquad()) << dialog();
  ASSERT_TRUE(press("Build my team")) << "whoever signs in anew is asked anew";
  EXPECT_NE(hint().find("all-rounders"), std::string::npos) << "and has his men back";
  ASSERT_TRUE(obeyUntil("Save") && obey());
  wait();
  EXPECT_TRUE(PvPManager::IsTeamSetupDone());
}

}  // namespace
