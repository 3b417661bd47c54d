#include "match/scripted_match.hpp"

#include <algorithm>

#include "ballplay/ball_information_holder.hpp"
#include "engine/random.hpp"
#include "engine/scene.hpp"
#include "hud/inning_summary.hpp"
#include "hud/match_summary.hpp"
#include "match/game_manager.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/score_book.hpp"
#include "match/team.hpp"
#include "presentation/cut_scene_manager.hpp"
#include "teams/all_team_data.hpp"
#include "teams/team_services.hpp"

ENGINE_COMPONENT(ScriptedMatch)

void ScriptedMatch::setUp(const std::shared_ptr<GameMode>& mode, Mode kind, int overs, std::string_view yourTeam,
                          std::string_view opponentTeam) {
  TeamServices::ensure();
  Match::ensure();
  Match& match = *Match::mmd;
  match.yourTeam = AllTeamData::atd->getTeamFromShortName(yourTeam);
  match.opponentTeam = AllTeamData::atd->getTeamFromShortName(opponentTeam);
  match.gameMode = mode;
  match.noOfOvers = overs;
  match.difficulty = mode->difficulty;
  const auto choice = static_cast<std::size_t>(std::max(mode->overChoice(overs), 0));
  match.overLimitPerBowler = mode->maxOversPerBowler.at(choice);
  mode->bowlingSequence = mode->bowlingSequenceArray.at(choice);
  mode->mode = kind;
  mode->SetCutSceneConfig();
  match.stadiumPitchCondition = mode->defaultPitchType;
  match.stadiumMatchCondition = mode->defaultMatchTime;
  match.TimeOfMatch = MatchTime::getMatchtimeIndex(mode->defaultMatchTime);
}

bool ScriptedMatch::isOver() { return MatchSummary::ms && MatchSummary::ms->isMatchSummaryActive; }

std::string ScriptedMatch::cards() {
  std::string all;
  for (const auto& innings : Match::mmd->allInnings)
    if (innings && innings->isStarted) all += scorecard(*innings);
  return all;
}

void ScriptedMatch::update() {
  if (isOver() || !GameManager::gm->isMatchRunning()) return;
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
