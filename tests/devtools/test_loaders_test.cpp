#include <set>

#include "../match/match_world.hpp"
#include "core/player/game_profile_manager.hpp"
#include "devtools/finger.hpp"
#include "engine/local_server.hpp"
#include "match/match.hpp"
#include "modes/levels/level_mode_energy_handler.hpp"
#include "teams/team.hpp"
#include "texts.hpp"

namespace {

struct TestData : MatchWorld, Finger {
  TestData() {
    deploy(R"({"testUsersToken": "sesame"})");
    engine::openScene("devtools");
    engine::runFrames(30);
    press("Test data and small tests");
  }
  static int coins() { return GameProfileManager::instance->currentUser->wallet.coins; }
  static int energy() { return LevelModeEnergyHandler::instance->currentEnergy; }
};

}  // namespace

TEST_F(TestData, ASideMeetsItselfInAMatchThatIsWorthNothing) {
  bool isResultSent = false;
  engine::local_server::replace("v2/postMatchResult", [&](const auto&) {
    isResultSent = true;
    return engine::local_server::answer("");
  });
  const int coinsBefore = coins(), energyBefore = energy();
  ASSERT_TRUE(press("A test match"));
  ASSERT_TRUE(reach(scenes::match));
  EXPECT_EQ(Match::mmd->yourTeam->teamId, "AUS_T");
  EXPECT_EQ(Match::mmd->opponentTeam->teamId, "AUS_T");
  script = &ScriptedMatch::addToScene();
  ASSERT_TRUE(playUntil([] { return GameManager::isMatchRunning(); }));
  script->balls = {"0", "4", "4", "4"};
  ASSERT_TRUE(playToTheEnd());
  engine::runFrames(300);
  EXPECT_EQ(innings().overManager->totalRuns, 12) << "nine were wanted";
  EXPECT_TRUE(MatchSummary::ms->IsWin());
  EXPECT_FALSE(isResultSent);
  EXPECT_EQ(coins(), coinsBefore);
  EXPECT_EQ(energy(), energyBefore);
}

TEST_F(TestData, FiftyUsersAreAskedForWithTheTokenOfTheSettings) {
  std::multiset<std::string> users, tokens;
  engine::local_server::replace("v2/cardCollection", [&](const engine::local_server::Request& request) {
    users.insert((*engine::json::read<RequestData>(request.body))["userId"].asText());
    tokens.insert(request.header("access_token"));
    return engine::local_server::answer("");
  });
  ASSERT_TRUE(press("Cards of the test users"));
  engine::runFrames(60);
  EXPECT_EQ(users.size(), 50u);
  EXPECT_EQ(users.count("0") + users.count("49"), 2u);
  EXPECT_EQ(tokens.count("sesame"), 50u);
}

TEST_F(TestData, OnlyTheNextMatchOfATournamentCanBePlayed) {
  ASSERT_TRUE(press("A list of matches"));
  const std::string matches = textsBelow(engine::currentScene().root(), "|");
  const auto play = matches.find("|Play|");
  ASSERT_NE(play, std::string::npos);
  EXPECT_EQ(matches.find("|Play|", play + 1), std::string::npos);
  ASSERT_TRUE(press("A points table"));
  EXPECT_NE(textsBelow(engine::currentScene().root(), "|").find("|Won|1|Lost|0|"), std::string::npos);
}
