#include <gtest/gtest.h>

#include "../ballplay/played_match.hpp"
#include "core/debugging/test_scenarios.hpp"
#include "core/debugging/testing_manager.hpp"
#include "devtools/finger.hpp"
#include "engine/files.hpp"
#include "engine/preferences.hpp"

using Kova::Core::Common::BallChar;
using Kova::Core::Common::ControlType;
using Kova::Core::Common::OUT_TYPE;

namespace {

/// The content of "TestLogs.txt". Every digit is replaced by 0, because it is full of times.
std::string testLog() {
  std::string text = engine::files::read(engine::files::dataFolder() / "TestLogs.txt").value_or("");
  std::ranges::replace_if(text, [](unsigned char c) { return std::isdigit(c); }, '0');
  return text;
}

/// Waits for the next delivery, and returns it when it is over.
BallChar nextBall() {
  EXPECT_TRUE(PlayedMatch::runTo(InningStates::ballDelivered));
  const std::shared_ptr<BallChar> delivery = PlayedMatch::ball().ballchar;
  EXPECT_TRUE(PlayedMatch::runTo(InningStates::beginState));
  return *delivery;
}

}  // namespace

TEST(TestLog, GrowsFromMatchToMatch) {
  const auto playBall = [] {
    TestScenarios::instance->writingLogFile = true;
    PlayedMatch match(ControlType::JOYSTICK_PRO);
    for (int ball = 0; ball < 6 && !nextBall().isStruckByBat; ++ball) continue;
  };
  playBall();
  const std::string first = testLog();
  EXPECT_TRUE(
      first.starts_with("--- 00/00/0000 00:00:00 *QV* ------- Initialising Log File -------\n"
                        "First Instance----------\n\n"
                        "00/00/0000 00:00:00  ------ Changing state to --> beginState_0\n"));
  for (const char* entry :
       {"New Ball -> 0/0\n\n\n", "  ------ Shot :  ", "  ------ Hit direction (", "End of Instance\n\n\n"})
    EXPECT_NE(first.find(entry), std::string::npos) << entry;

  playBall();
  EXPECT_TRUE(testLog().starts_with(
      first + "\n\n\n\n#SEPARATOR :: 00/00/0000 00:00:00 ---------------------- New Game Instance\n\n\n"));
}

TEST(TestingManager, ModulesAreSilentWhereTheirSwitchesCannotBeRead) {
  for (const char* stored : {"", "{", "[true]", "7", R"({"other":true})", R"({"mp1v1":false})"}) {
    engine::preferences::set("ModuleLog", stored);
    TestingManager::ChangeModuleLogs(ModLog::mp1v1);
    EXPECT_EQ(engine::preferences::getText("ModuleLog"), R"({"mp1v1":true})") << stored;
    engine::endGame();
    EXPECT_TRUE(TestingManager::instance->ModuleLogging[ModLog::mp1v1]) << "forgotten after " << stored;
    engine::endGame();
  }
}

TEST(TestScenarios, EachSwitchBendsTheBallThatItNames) {
  PlayedMatch match(ControlType::JOYSTICK_PRO, 90, Mode::TEST);  // outlasts ten edges that are caught
  TestScenarios& tests = *TestScenarios::instance;
  tests.disableBattingAI = true;
  UserPreferences::p->setSound(false);
  for (int i = 0; i < 3; ++i) EXPECT_FALSE(nextBall().isBattingAnimationPlayed);
  UserPreferences::p->setSound(true);
  EXPECT_TRUE(nextBall().isBattingAnimationPlayed || nextBall().isBattingAnimationPlayed) << "the sound is on again";

  int edges = 0, caughtBehind = 0;
  const auto play = [&](int balls) {
    for (edges = caughtBehind = 0; balls > 0; --balls) {
      ASSERT_TRUE(PlayedMatch::runTo(InningStates::ballDelivered));
      engine::runUntil([] { return PlayedMatch::innings().inningStates() != InningStates::ballDelivered; }, 600);
      edges += PlayedMatch::ball().Snick;
      const std::shared_ptr<BallChar> delivery = PlayedMatch::ball().ballchar;
      ASSERT_TRUE(PlayedMatch::runTo(InningStates::beginState));
      caughtBehind += delivery->outType == OUT_TYPE::WK_CAUGHT;
    }
  };
  tests.forceEdge = true;
  play(60);
  EXPECT_GT(edges, 30);
  EXPECT_GT(caughtBehind, 0);
  tests.KeeperOutOfRange = true;
  play(20);
  EXPECT_GT(edges, 5) << "otherwise it is one";
  EXPECT_EQ(caughtBehind, 0);
  UserPreferences::p->setCommentry(false);
  play(10);
  EXPECT_LT(edges, 5) << "the commentary is in Hindi";
}

TEST(DevTools, HasASwitchForEach) {
  engine::openScene("devtools");
  engine::runFrames(30);
  for (const char* name : {"disableBattingAI", "forceEdge", "KeeperOutOfRange", "writingLogFile", "logging", "mp1v1"})
    ASSERT_TRUE(Finger::press(name)) << name;
  const TestScenarios& tests = *TestScenarios::instance;
  EXPECT_TRUE(tests.disableBattingAI && tests.forceEdge && tests.KeeperOutOfRange && tests.writingLogFile);
  EXPECT_TRUE(TestingManager::isLoggingEnable());
  EXPECT_TRUE(TestingManager::instance->ModuleLogging[ModLog::mp1v1]);
}
