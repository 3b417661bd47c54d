#include <gtest/gtest.h>

#include "engine/scene.hpp"
#include "game.hpp"
#include "match/match.hpp"
#include "match/simulation/scripted_match.hpp"
#include "multiplayer/mp_manager.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"

using enum CutSceneCode;

namespace {

/// Records what the queue does with it. It ends after its second update.
class Told : public CutScene {
 public:
  Told(CutSceneCode code, std::string& told) : log(told) { name = nameOf(code); }

  void StartCutScene() override { tell("starts"); }
  void UpdateCutScene() override {
    tell("plays");
    cutSceneEnded = ++updates % 2 == 0;
  }
  void EndCutScene() override {
    tell("ends");
    cutSceneEnded = false;
  }
  void ExecuteFunctionalPart() override {
    tell("takes effect");
    markShownAndEnded();
  }
  void MpStartCutScene() override { StartCutScene(); }
  void MpUpdateCutScene() override { UpdateCutScene(); }
  void MpEndCutScene() override { EndCutScene(); }

 private:
  void tell(const char* what) { log += name + " " + what + "\n"; }
  std::string& log;
  int updates = 0;
};

struct CutSceneQueue : Game {
  CutSceneQueue() {
    engine::Object& root = engine::currentScene().root();
    for (const CutSceneCode code : {NA, SD, MOM, BT50, DLS, DRBT})
      (new engine::Object("scene", &root))->add<Told>(code, log);
    csm = &(new engine::Object("queue", &root))->add<CutSceneManager>();
    EXPECT_TRUE(Match::mmd->chooseRules(GameMode::t20, Mode::FULLGAME, 20, "EASY"));
    csm->SetupCutScenes();
  }

  std::string log;
  CutSceneManager* csm;
};

}  // namespace

TEST_F(CutSceneQueue, PlaysInTurnAndThenHandsBackAFrameLater) {
  EXPECT_TRUE(csm->addCutScene(SD));
  EXPECT_TRUE(csm->addCutScene("MOM"));
  while (csm->scenesAvailableToShow) {
    csm->CutSceneManagerUpdate();
    log += "-\n";
  }
  EXPECT_EQ(log,
            "SD starts\nSD plays\n-\nSD plays\n-\nSD ends\n-\n"
            "MOM starts\nMOM plays\n-\nMOM plays\n-\nMOM ends\n-\n-\n");
}

TEST_F(CutSceneQueue, WhatIsNotShownStillTakesEffect) {
  EXPECT_FALSE(csm->addCutScene(NA));  // a T20 has no anthems
  EXPECT_EQ(log, "NA takes effect\n");
  // This scene has no toss to show.
  EXPECT_FALSE(csm->addCutScene(TOSS));
  EXPECT_TRUE((*csm)[TOSS].hasShownCutScene);
  EXPECT_FALSE(csm->addCutScene("NONE"));
  EXPECT_FALSE(csm->scenesAvailableToShow);
}

TEST_F(CutSceneQueue, InRealtimeTheNextStartsAtOnceAndNoneWithoutARealtimeFormIsQueued) {
  newMatch(GameMode::multiplayer1vs1, Mode::FULLGAME, 2);
  const Kova::Multiplayer::MpManager session;
  csm->SetCutscenesVisibility();
  for (const CutSceneCode code : {BT50, DLS, DRBT}) {
    EXPECT_TRUE(csm->IsCutsceneEnabled(code));
    EXPECT_FALSE(csm->addCutScene(code));
  }
  EXPECT_EQ(std::exchange(log, ""), "BT50 takes effect\nDLS takes effect\n");

  csm->addCutScene(SD);
  csm->addCutScene(SD);
  while (csm->scenesAvailableToShow) {
    csm->CutSceneManagerUpdate();
    log += "-\n";
  }
  EXPECT_EQ(log, "SD starts\nSD plays\n-\nSD plays\n-\nSD ends\nSD starts\nSD plays\n-\nSD plays\n-\nSD ends\n-\n");
}

TEST(QuickMatch, HasItsCutScenesInOrder) {
  newMatch(GameMode::quick, Mode::FULLGAME, 5).isWatched = true;
  engine::openScene("GameScene");
  ScriptedMatch::addToScene().balls = {"4", "Wb", "Wd"};
  std::string order;
  int signals = 0;
  CutSceneManager::trace = [&](const CutScene& scene, bool) {
    const bool comesByChance = scene.name == "CR" || scene.name == "BTIN" || scene.name.ends_with("ST");
    if (!comesByChance) order += scene.name + " ";
    signals += scene.name == "UMP";
  };
  EXPECT_TRUE(engine::runUntil([&] { return signals == 3; }, 3600));
  EXPECT_EQ(order, "STDM TOSS NA SD BTSL TMIN BLSC UMP UMP WTCN BTOT BTSL UMP ");
}
