#include "app/match_choice.hpp"

#include "../match/match_world.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/player/game_profile_manager.hpp"
#include "core/player/user_preferences.hpp"
#include "core/player/user_profile.hpp"
#include "devtools/finger.hpp"
#include "economy/economy_manager.hpp"
#include "teams/server_data_config.hpp"

namespace {

using Kova::Core::Common::ControlType;

/// The game is started with `./play --overs 2`, while an unfinished match is stored.
struct MatchAtOnce : MatchWorld, Finger {
  MatchAtOnce() {
    SaveMode::currentMatchKey = std::string(SaveMode::QuickMatchUniqueKey);
    open(Mode::FULLGAME, 5);
    EXPECT_TRUE(playBalls(4));
    engine::endGame();
    engine::openScene("services");
    app::startOrResumeMatch({.side = "IND", .against = "AUS", .overs = 2});
    engine::runFrames(30);
  }
};

}  // namespace

TEST_F(MatchAtOnce, WhoeverDoesNotWantToGoOnFindsTheMenu) {
  ASSERT_TRUE(ModalPanel::Instance().isShowing());
  pressBack();
  EXPECT_TRUE(reach("MainMenu"));
}

TEST_F(MatchAtOnce, GoesOnWithAllItsPlayers) {
  ASSERT_TRUE(press("GO ON"));
  EXPECT_TRUE(reach("GameScene") && playToFirstBall());
  EXPECT_GE(Match::mmd->ballsBowled(), 3);
  EXPECT_TRUE(ServerDataConfigTeams::serverDataLoadingComplete) << "they are nobody";
}

TEST_F(MatchWorld, WithControlsOfItsOwnLeavesThePlayersOwnStored) {
  GameServices::ensure();
  UserPreferences::p->SetControlsInUse(ControlType::JOYSTICK_PRO);
  ASSERT_TRUE(app::startMatch({.overs = 2, .controls = ControlType::CLASSIC_HYBRID}));
  ASSERT_TRUE(playUntil([] { return engine::sceneName() == "GameScene"; }));
  script = &ScriptedMatch::addToScene();
  ASSERT_TRUE(playToFirstBall());
  EXPECT_EQ(Match::mmd->currentControl, ControlType::CLASSIC_HYBRID);
  restartGame();
  EXPECT_EQ(UserPreferences::p->GetControlsInUse(), ControlType::JOYSTICK_PRO);
}

TEST_F(MatchWorld, ThatBeginsAtOncePaysItsWinner) {
  ASSERT_TRUE(app::startMatch({.overs = 2}));
  ASSERT_TRUE(playUntil([] { return engine::sceneName() == "GameScene"; }));
  script = &ScriptedMatch::addToScene();
  Match::mmd->weatherProbability = -1;
  ASSERT_TRUE(playToFirstBall());
  const bool isFirst = Match::mmd->userBatsFirst;
  script->balls = times(12, isFirst ? "4" : "0");
  for (const auto& ball : times(12, isFirst ? "0" : "4")) script->balls.push_back(ball);
  const int before = EconomyManager::instance->wallet().coins;
  ASSERT_TRUE(playToTheEnd());
  EXPECT_TRUE(Match::mmd->result.isWin);
  EXPECT_GT(EconomyManager::instance->wallet().coins, before);
}

/// The player's first start is a match at once, so the menu comes later, with the login of a new player.
TEST_F(MatchWorld, ThatANewcomerLeavesWaitsForHimInTheMenu) {
  engine::openScene("services");
  ASSERT_TRUE(app::startOrResumeMatch({.overs = 5}));
  ASSERT_TRUE(playUntil([] { return engine::sceneName() == "GameScene"; }));
  script = &ScriptedMatch::addToScene();
  ASSERT_TRUE(playToFirstBall() && playBalls(3));
  // The next cutscene may come while his finger is on the button.
  ASSERT_TRUE(engine::runUntil([] { return Finger::press("pauseButton") && PauseMenu::IsPausePanelActive(); }, 600));
  engine::runFrames(30);
  ASSERT_TRUE(Finger::press("Save & exit") && Finger::reach("MainMenu"));
  EXPECT_FALSE(GameProfileManager::instance->currentUser->IsOrphanUser());
  ASSERT_TRUE(Finger::press("quickMatch"));
  engine::runFrames(30);
  EXPECT_TRUE(Finger::press("GO ON")) << "it is not offered again";
}
