#include <gtest/gtest.h>

#include <algorithm>

#include "../texts.hpp"
#include "auction/auction_scene.hpp"
#include "core/game_profile_manager.hpp"
#include "devtools/finger.hpp"
#include "economy/economy_manager.hpp"
#include "engine/end_game.hpp"
#include "hud/match_summary.hpp"
#include "match/match.hpp"
#include "match/team.hpp"
#include "modes/tournament/tournament_handler.hpp"
#include "shell/menu_ui_manager.hpp"
#include "shell/shell_config.hpp"
#include "teams/player_info.hpp"

namespace {

using namespace VazAuction;

struct AuctionEvening : testing::Test, Finger {
  AuctionEvening() {
    startGame();
    engine::endGame();  // the first evening has another economy, in which nobody sells the auction
    startGame();
  }

  static bool enter() {
    ShellConfig::get().menuBtnsConfig = R"({"Auction":{"i":4,"si":-1,"active":true}})";
    MenuUIManager::instance->SetButtonsPositions();
    for (int presses = 0; presses < 2 && engine::sceneName() == scenes::menu;
         ++presses) {  // the first one may fetch it
      if (!press("auction")) return false;
      engine::runFrames(60);
    }
    return reach(scenes::auction) && AuctionScene::instance;
  }
  static GameModel& model() { return AuctionScene::instance->auction.model; }
  static GameController& rules() { return AuctionScene::instance->auction.controller; }
  static void open(const std::string& team) {
    model().MyTeam = team;
    rules().retainManager.SetRetainForOtherPlayers();
    rules().StartingNew();
  }
  static void passSecond() {
    rules().rTM.answer(model().myTeam(), false);  // if the user is asked
    rules().auctionManager.passSecond();
  }
  /// Everything that must outlive the game.
  static std::string state() {
    std::string text = model().MyTeam;
    for (const Franchise& team : model().VazTeams) {
      text += "\n" + team.code + " " + std::to_string(team.BalanceValue) + " " + std::to_string(team.RetainCard);
      for (const DataHolder* player : team.squad) text += " " + player->PlayerName;
    }
    for (const DataHolder* player : model().AllUnsoldPlayer)
      text += "\n" + player->PlayerName + " " + std::to_string(player->BasePrice);
    return text;
  }
};

TEST_F(AuctionEvening, GoesOnWhereTheGameWasKilled) {
  EconomyManager::instance->UnlockItem({ItemType::tournaments, "ZPL Auction"});
  ASSERT_TRUE(enter());
  open("CSK");
  for (int turn = 0; turn < 40; ++turn) {
    const DataHolder* const player = model().CurrentSelectedPlayer;
    if (turn % 5 == 0) rules().bidManager.GiveBid(model().myTeam());
    while (model().CurrentSelectedPlayer == player) passSecond();
  }
  const std::string before = state(), next = model().CurrentSelectedPlayer->PlayerName;

  engine::endGame();
  ASSERT_TRUE(startGame() && enter());
  rules().saveData.Resume();
  EXPECT_EQ(state(), before);
  EXPECT_EQ(model().CurrentSelectedPlayer->PlayerName, next);

  // Who begins anew has left the old one for good.
  rules().SaveAndQuit();
  ASSERT_TRUE(reach(scenes::menu) && enter());
  open("RR");
  engine::endGame();
  ASSERT_TRUE(startGame() && enter());
  rules().saveData.Resume();
  EXPECT_EQ(model().MyTeam, "RR");
  EXPECT_TRUE(model().AllUnsoldPlayer.empty());
  EXPECT_LE(model().VazTeams.front().squad.size(), 3u);
}

TEST_F(AuctionEvening, BeginsWithATicketAndEndsInALeagueOfTheSquads) {
  EXPECT_FALSE(enter());
  EXPECT_EQ(dialog(), "You do not have enough tickets to unlock.");
  ASSERT_TRUE(press("CANCEL"));
  EconomyManager::instance->UpdateWallet(Wallet(0, 60), true);
  EXPECT_FALSE(enter());
  ASSERT_TRUE(press("okay"));
  EXPECT_EQ(EconomyManager::instance->wallet().tickets, 0);
  engine::runFrames(30);
  ASSERT_TRUE(enter());
  open("GT");
  rules().autoPopulate.StartAutoPopulate();
  rules().setUpPlayersAfterAuction.ShowUnsold();
  while (model().phase != Phase::over) {
    if (model().myTeam().squad.size() < 23) rules().bidManager.GiveBid(model().myTeam());
    passSecond();
  }
  std::vector<std::string> bought;
  for (const DataHolder* player : model().myTeam().squad) bought.push_back(player->stats.keyname);
  rules().setUpPlayersAfterAuction.GetkeyNames();

  ASSERT_TRUE(reach(scenes::menu));
  ASSERT_TRUE(press("PLAY") && press("2") && press("Easy") && press("next") && press("playButton"));
  ASSERT_TRUE(press("next") && press("next"));
  Match::mmd->isWatched = true;
  ASSERT_TRUE(press("next") && reach(scenes::match));
  std::vector<std::string> side;
  for (const auto& player : Match::mmd->yourTeam->rosterPlayerInfos) side.push_back(player->keyName);
  EXPECT_TRUE(std::ranges::is_permutation(side, bought));
  ASSERT_TRUE(engine::runUntil([] { return MatchSummary::ms && MatchSummary::ms->isMatchSummaryActive; }, 200'000));
  engine::runFrames(60);
  ASSERT_TRUE(press("OK") && reach(scenes::menu));
  EXPECT_GT(TournamentHandler::instance->currentTournament->currentMatchIndex, 0);

  // The button knows the way from now on.
  engine::endGame();
  ASSERT_TRUE(startGame());
  EXPECT_FALSE(enter());
  EXPECT_TRUE(press("RESUME"));
}

}  // namespace
