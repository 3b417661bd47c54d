#include "match/scripted_match.hpp"

#include "ballplay/ball_information_holder.hpp"
#include "engine/random.hpp"
#include "hud/inning_summary.hpp"
#include "hud/match_summary.hpp"
#include "match/game_manager.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/score_book.hpp"
#include "presentation/cut_scene_manager.hpp"
#include "presentation/toss_cut_scene.hpp"

ENGINE_COMPONENT(ScriptedMatch)

void ScriptedMatch::update() {
  // Where somebody would be asked, the side that batted first does so again.
  if (CutScene* toss = TossCutScene::instance;
      toss && CutSceneManager::csm->activeCutScene == toss && !Match::mmd->isWatched)
    toss->cutSceneEnded = true;
  if (!GameManager::gm || !GameManager::gm->isMatchRunning() || MatchSummary::ms->isMatchSummaryActive) return;
  for (const auto& summary : {InningSummary::instance, InningSummary::dayStatusInstance})
    if (summary && summary->screenPanel.isActive()) summary->nextButton();
  Innings& innings = *Match::mmd->currentInnings;
  CutSceneManager& scenes = *CutSceneManager::csm;
  if (CutScene* active = scenes.activeCutScene) {
    if (active == &scenes[CutSceneCode::BTSL]) innings.sendInNextBatsman();
    if (active == &scenes[CutSceneCode::BLSL]) innings.giveOverToNextBowler();
    active->cutSceneEnded = true;
  }
  if (innings.inningStates() == InningStates::bowlerWaiting) bowl();
}

void ScriptedMatch::bowl() {
  static const std::vector<std::string> usual{"0", "0", "0", "0", "0", "0", "0", "0", "1",  "1",    "1",
                                              "1", "1", "1", "1", "2", "2", "3", "4", "4",  "6",    "W",
                                              "0", "1", "0", "1", "0", "4", "0", "1", "Wd", "RO+1", "Nb"};
  Innings& innings = *Match::mmd->currentInnings;
  const std::string& ball = bowled_ < balls.size() ? balls[bowled_] : engine::matchRandom().pick(usual);
  ++bowled_;
  BallInformationHolder::ballInfo->ballchar = ScoreBook::read(ball, innings);
  innings.ChangeState(InningStates::Umpire, "ScriptedMatch");
}
