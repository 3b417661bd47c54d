#include "app/match_choice.hpp"

#include "../match/match_world.hpp"
#include "core/modal_panel.hpp"
#include "devtools/finger.hpp"
#include "teams/server_data_config.hpp"

namespace {

/// `./play --overs 2`, where an earlier match was left in the middle.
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

TEST_F(MatchAtOnce, WhoDoesNotWantToGoOnFindsTheMenu) {
  ASSERT_TRUE(ModalPanel::Instance().isShowing());
  pressBack();
  EXPECT_TRUE(reach("MainMenu"));
}

TEST_F(MatchAtOnce, GoesOnWithAllItsPlayers) {
  ASSERT_TRUE(press("YES"));
  EXPECT_TRUE(reach("GameScene") && playToFirstBall());
  EXPECT_GE(Match::mmd->ballsBowled(), 3);
  EXPECT_TRUE(ServerDataConfigTeams::serverDataLoadingComplete) << "they are nobody";
}
