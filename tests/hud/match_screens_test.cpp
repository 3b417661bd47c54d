#include <gtest/gtest.h>

#include "economy/economy_manager.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "fielding/player.hpp"
#include "hud/bowler_selection_card.hpp"
#include "hud/game_hud.hpp"
#include "hud/inning_summary.hpp"
#include "hud/match_summary.hpp"
#include "hud/player_assign.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "match/player_data.hpp"
#include "match/score_book.hpp"
#include "match/team.hpp"
#include "match/umpire.hpp"
#include "presentation/bat_selection_cutscene.hpp"
#include "presentation/bowler_selection_cut_scene.hpp"
#include "presentation/cut_scene_manager.hpp"
#include "presentation/load_game_scenes.hpp"
#include "presentation/record_manager.hpp"
#include "teams/player_info.hpp"

namespace {

using engine::ui::Button;

/// A match on paper with all its screens: Home bats first.
struct MatchScreens : testing::Test {
  ScoreBook book{
      20, {"Home", "Ash", "Birch", "Cedar", "Doum", "Elm"}, {"Away", "Lark", "Merlin", "Nightjar", "Owl", "Plover"}};
  Match& match = *Match::mmd;

  MatchScreens() {
    engine::Object& root = engine::currentScene().root();
    match.gameMode->cutsceneConfigD.filterType = "Special";
    match.overLimitPerBowler = 4;
    (new engine::Object("umpire", &root))->add<Umpire>();
    auto& cutscenes = (new engine::Object("cutscenes", &root))->add<CutSceneManager>();
    cutscenes.object.add<RecordManager>();
    engine::build("cameras", root);
    engine::build("match_sound", root);
    engine::build("match_screens", root);
    engine::build("transition", root);
    engine::runFrame();
    cutscenes.SetupCutScenes();
  }
  ~MatchScreens() override { match.gameMode = std::make_shared<GameMode>(); }

  GameHUD& hud() { return *GameHUD::instance; }
  std::string cells() {
    std::string text;
    for (const auto* cell : hud().runsScored) text += cell->text + "|";
    return text;
  }
  Innings& innings() { return *match.currentInnings; }
  /// The button of the object that a component lies on.
  void press(engine::Component& component) { dynamic_cast<Button&>(component.object).press(); }
};

TEST_F(MatchScreens, TheBarTellsTheScore) {
  hud().showGameHUD();
  book.bowl("Lark", "0 1 4 0 0 6");
  book.bowl("Merlin", "1 0 W");
  hud().setHUDScore();
  EXPECT_EQ(hud().score.text + hud().currentOvers.text, "12-1(1.3)");
  EXPECT_EQ(cells(), "1|0|W||||");

  book.bowl("Merlin", "Wd 0 Nb 2");
  hud().setHUDScore();
  EXPECT_EQ(cells(), "0|W|WD|0|NB|2|");  // of seven balls the last six
  hud().currentOverStatusMsg();
  hud().runRateAndTarget();
  EXPECT_EQ(hud().currentRunRate.text, "CURRENT RUN RATE: 8.73 RPO");  // 16 runs from 11 balls
  hud().fallOfWicketsMsg();
  EXPECT_EQ(hud().primaryMsg.text, "FOW:  12/1  ");
  hud().extrasMsg();
  EXPECT_EQ(hud().secondryMsg.text, "EXTRAS:   2");

  book.startInnings(1);
  match.target = 17;
  book.bowl("Ash", "4 0 2 Wd");
  hud().runRateAndTarget();
  EXPECT_EQ(hud().secondryMsg.text, "14.00 RPO    RRR: 0.51 RPO    TARGET : 17");
  EXPECT_EQ(hud().primaryMsg.text, "  LARK* 6(3)    MERLIN 0(0)");
}

TEST_F(MatchScreens, TheTimerRingFollowsItsClock) {
  hud().currentBowlingSideUser = hud().mpP1ImageWithFiller;
  engine::time::Hold pause("test");
  hud().StartTimer(true, 1);
  engine::runFrames(30);
  EXPECT_EQ(hud().mpP1ImageWithFiller.fill, 1);
  hud().StartTimer(false, 1);
  engine::runFrames(30);
  EXPECT_NEAR(hud().mpP1ImageWithFiller.fill, 0.5, 0.02);
  engine::runFrames(60);
  EXPECT_EQ(hud().mpP1ImageWithFiller.fill, 0);
}

TEST_F(MatchScreens, OnlyTheseMayBowlTheNextOver) {
  innings().bowlingTeam->wicketKeeper = innings().bowlingTeam->rosterPlayers[4];
  for (int i = 0; i < 4; ++i) {
    book.bowl("Lark", "0 0 0 0 0 0");
    book.bowl("Merlin", "0 0 0 0 0 0");
    if (i == 0) book.bowl("Nightjar", "0 0 0 0 0 0");
  }
  auto& cutscene = *BowlerSelectionCutScene::instance;
  cutscene.StartCutScene();
  BowlerSelectionCard& card = *BowlerSelectionCard::bosc;
  const auto row = [&](std::string_view name) -> BowlerSelectionCardItem& {
    for (auto* item : card.playerSCItem)
      if (item->player && item->player->data->info->name == name) return *item;
    throw std::runtime_error("no such bowler");
  };
  EXPECT_EQ(row("Lark").oversLeft.text + row("Nightjar").oversLeft.text, "03");
  for (const char* refused : {"Lark", "Merlin", "Plover"}) {
    press(row(refused));
    EXPECT_FALSE(card.pressedItem) << refused;
  }
  card.nextButton();
  EXPECT_FALSE(cutscene.cutSceneEnded);
  press(row("Owl"));
  press(row("Nightjar"));
  EXPECT_EQ(card.instructions.text, "Nightjar SELECTED TO BOWL");
  card.nextButton();
  EXPECT_TRUE(cutscene.cutSceneEnded);
  EXPECT_FALSE(card.animator.isShown());
  EXPECT_EQ(innings().bowlingTeam->currentBowler->data->info->name, "Nightjar");
}

TEST_F(MatchScreens, TheUserChoosesHisBatsmen) {
  auto& cutscene = *BatSelectionCutscene::instance;
  const Team& side = *innings().battingTeam;
  const auto batsmen = [&] {
    const auto name = [](const Player* player) { return player ? player->data->info->name : "-"; };
    return name(side.currentBatsman) + " " + name(side.runner);
  };
  innings().inningsJustStarted = true;
  cutscene.StartCutScene();
  const auto card = [](std::size_t index) -> PlayerSelectionBtn& { return *PlayerAssign::instance->pal.at(index); };
  auto& next = LoadGameScenes::instance->battinsSelectionNextBtn;

  press(card(0));
  EXPECT_EQ(batsmen(), "- Birch");
  EXPECT_EQ(cutscene.instruction, "SELECT STRIKER");
  next.press();
  EXPECT_FALSE(cutscene.cutSceneEnded);
  press(card(3));
  press(card(4));  // both places are filled
  EXPECT_EQ(batsmen(), "Doum Birch");
  next.press();
  EXPECT_TRUE(cutscene.cutSceneEnded);
  EXPECT_FALSE(cutscene.animatorBattingSquard.isShown());

  // After a wicket one tap is enough.
  innings().inningsJustStarted = false;
  book.bowl("Lark", "1 W");
  cutscene.StartCutScene();
  EXPECT_EQ(card(1).palType.text, "OUT LHB");
  press(card(1));
  press(card(3));
  EXPECT_FALSE(cutscene.cutSceneEnded);
  press(card(2));
  EXPECT_EQ(batsmen(), "Cedar Doum");
  EXPECT_TRUE(cutscene.cutSceneEnded);
}

TEST_F(MatchScreens, TheComputerFillsOneEmptyPlace) {
  book.startInnings(1);
  innings().isAIBatting = true;
  book.bowl("Ash", "1 W");
  auto& cutscene = *BatSelectionCutscene::instance;
  cutscene.StartCutScene();
  EXPECT_TRUE(cutscene.cutSceneEnded && cutscene.hasShownCutScene);
  EXPECT_EQ(innings().battingTeam->currentBatsman->data->info->name, "Nightjar");
  EXPECT_EQ(innings().battingTeam->runner->data->info->name, "Lark");
}

TEST_F(MatchScreens, AMatchIsJudgedOnce) {
  struct Case {
    const char *home, *away;
    bool win, tie;
    const char* title;
  };
  engine::preferences::set("matchWinningStreak", 4);
  int rewards = 0;
  EconomyManager::instance->OnMatchReward.join(hud(), [&](Wallet) { ++rewards; });
  for (const Case& c : {Case{"6 4", "6 3", true, false, "title/win"}, Case{"6 4", "6 4", false, true, "title/tie"},
                        Case{"6 4", "6 6", false, false, "title/lost"}}) {
    match.buildInnings();
    book.startInnings(0);
    book.bowl("Lark", c.home);
    book.startInnings(1);
    book.bowl("Ash", c.away);
    MatchSummary& summary = *MatchSummary::ms;
    summary.isMatchSummaryActive = false;
    rewards = 0;
    summary.showMatchSummary();
    summary.showMatchSummary();
    EXPECT_EQ(rewards, 1);
    EXPECT_EQ(summary.isWin, c.win) << c.away;
    EXPECT_EQ(summary.isTie, c.tie) << c.away;
    EXPECT_EQ(summary.matchResultTitle.sprite.name(), c.title);
    EXPECT_EQ(MatchSummary::GetWinningStreak(), c.win ? 5 : 0);
  }
}

TEST_F(MatchScreens, ATestIsDrawnWhenItsDaysAreOver) {
  match.gameMode->mode = Mode::TEST;
  match.noOfOvers = 1;  // a day
  struct Case {
    const char* last;
    bool win, tie;
  };
  for (const Case& c : {Case{"1 0 0 0 0 0", false, true}, Case{"0 0 0 0 6 6", false, false}}) {
    match.yourTeam->resetAllData();
    match.opponentTeam->resetAllData();
    match.buildInnings();
    for (int i = 0; i < 4; ++i) {
      book.startInnings(i);
      book.bowl(i % 2 ? "Ash" : "Lark", i < 3 ? "2 2 0 0 0 0" : c.last);
    }
    MatchSummary& summary = *MatchSummary::ms;
    summary.isMatchSummaryActive = false;
    summary.showMatchSummary();
    EXPECT_EQ(summary.isWin, c.win) << c.last;
    EXPECT_EQ(summary.isTie, c.tie) << c.last;
  }
}

TEST_F(MatchScreens, TheBreakNamesTheTargetAndSendsTheSidesIn) {
  book.bowl("Lark", "6 6 6");
  book.startInnings(1);
  InningSummary& summary = *InningSummary::instance;
  ASSERT_NE(&summary, InningSummary::dayStatusInstance.get());
  summary.showInningSummary(*match.firstInnings(), 4);
  EXPECT_EQ(summary.matchSummary.text, "YOU NEED TO DEFEND A TOTAL OF 18 RUNS TO WIN ");
  EXPECT_TRUE(summary.screenPanel.isShown());
  auto& walkIn = (*CutSceneManager::csm)[CutSceneCode::TMIN];
  walkIn.hasShownCutScene = false;
  summary.nextButtonGO.press();
  EXPECT_FALSE(summary.screenPanel.isShown());
  EXPECT_TRUE(walkIn.hasShownCutScene);
  match.userBatsFirst = false;
  summary.showInningSummary(*match.firstInnings(), 4);
  EXPECT_EQ(summary.matchSummary.text, " YOU NEED 19 RUNS TO WIN ");
}

}  // namespace
