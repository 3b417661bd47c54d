// Overs that are played without animation.

#include "engine/random.hpp"
#include "fielding/field_arrangement.hpp"
#include "fielding/field_manager.hpp"
#include "fielding/player.hpp"
#include "hud/inning_summary.hpp"
#include "match/ball_char.hpp"
#include "match/day_system.hpp"
#include "match/in_play.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/match_events.hpp"
#include "match/over_management.hpp"
#include "match/player_data.hpp"
#include "match/simulator_brain.hpp"
#include "match/team.hpp"
#include "match/umpires/umpire.hpp"
#include "teams/player_go_holder.hpp"

using namespace Kova::Core::Common;
using simulation::SimulationTargets;
using simulation::SimulatorBrain;

namespace {

/// The user has watched a video for it: his side hits freely in a short match, and in a long one does a little better
/// than the opponent would.
float runRate(const Innings& innings, float length) {
  constexpr float kShortMatch = 10, kInAShortMatch = 20, kForTheVideo = 1.25f;
  const float opponents = SimulationTargets::runRateBowlingWRTDayOvers.getValue(length);
  if (innings.isAIBatting) return opponents;
  return length > kShortMatch ? opponents * kForTheVideo : kInAShortMatch;
}

void plan(const Innings& innings, int overs) {
  const Match& match = *Match::mmd;
  const auto length = static_cast<float>(match.noOfOvers), stretch = static_cast<float>(overs);
  float wicketRate = SimulationTargets::fowRateWRTDayOvers.getValue(length);
  if (match.powers.availableWickets >= 1 && match.powers.availableWickets <= 9)
    wicketRate *= static_cast<float>(match.powers.availableWickets) / 11;
  SimulatorBrain::Set(static_cast<int>(runRate(innings, length) * stretch), 6 * overs,
                      static_cast<int>(wicketRate * stretch));
}

void setOutcome(const std::shared_ptr<BallChar>& ball, int outcome, Player& striker) {
  if (outcome >= 4) {
    ball->reachedBoundary = true;
    ball->hasBounced = outcome == 4;
    ball->numberOfTimesBounced = outcome == 4 ? 2 : 0;
  } else if (outcome >= 0) {
    ball->runScore = outcome;
  } else {
    ball->isWicket = true;
    ball->outType = engine::matchRandom().chance(50) && !ball->isFreeHit ? OUT_TYPE::CATCH : OUT_TYPE::RUNOUT;
    striker.setOut(ball);
    const FieldArrangement* field = FieldManager::fm->currentArrangement();
    const auto place = static_cast<std::size_t>(engine::matchRandom().range(1, 7));
    if (field && place < field->fieldPositions.size() && field->fieldPositions[place]->player) {
      ball->fieldedBy = field->fieldPositions[place]->player->data.get();
      ball->fieldedAt = field->fieldPositions[place]->position;
    }
  }
}

}  // namespace

void Innings::takeGuard() {
  changeEnds();
  for (engine::Ref<Player>* place : {&battingTeam->currentBatsman, &battingTeam->runner}) {
    if (!*place || !(*place)->data->isOut()) continue;
    battingTeam->dismissedPlayer = *place;
    (*place)->SetPlayerRole(PlayerRole::unassigned);
    const auto next = battingTeam->getNextAvailableBatsman();
    if (!next) continue;
    place == &battingTeam->runner ? battingTeam->assignRunnerRole(next) : battingTeam->assignBatsmanRole(next);
  }
  giveOverToNextBowler();
}

/// The bowler's maidens need the over that the scorer has opened.
void Innings::score(const std::shared_ptr<BallChar>& ball, bool isSimulation) {
  overManager->UpdateBall(ball, isSimulation);
  battingTeam->updateBatsman(ball);
  bowlingTeam->updateBowler(ball, *overManager);

  MatchEvents& events = *MatchEvents::instance;
  events.ballScored.raise(*ball);
  if (ball->isWicket) events.wicketFell.raise(*ball);
  if (overManager->currentOver->balls.empty()) events.overCompleted.raise(*overManager->currentOver->previousOver);
}

void Innings::Simulate(int overs) {
  Match& match = *Match::mmd;
  Umpire& umpire = *Umpire::ump;
  const bool tillDayEnd = std::exchange(match.tillDayEnd, false);  // before the stretch is saved
  plan(*this, overs);
  SimulatorBrain& brain = *SimulatorBrain::sb;

  for (int i = 1; i <= brain.balls || tillDayEnd; ++i) {
    const auto ball = overManager->getNewBall();
    ball->setBallChar({0, 0, 0}, {0, 0, 10}, BallType::SPIN, 0, 25, BallDelivery::STR, 0.66f);
    ball->isSimulated = true;
    takeGuard();
    setOutcome(ball, brain.pickNext(), *battingTeam->currentBatsman);
    score(ball, true);
    switchPlayer = true;

    if (!umpire.checkIfInningOrMatchSummary() && wicketsFallen >= match.powers.wicketsToLose())
      umpire.forceInningOrMatchEnd = true;
    const bool over = umpire.checkIfInningOrMatchSummary();
    const bool dayOver = isTestMatch() && DaySystem::isDayOver();
    if (over)
      InningSummary::instance->showVideoAdOnInningEnd = false;
    else if (dayOver || (i == brain.balls && !tillDayEnd))
      umpire.Serialise();
    umpire.UmpireMatchSummaryOrInningSummaryChecksAndShow();
    if (over) PlayerGOholder::pp->ResetPlayerOnUnload();
    if (over || dayOver) break;
  }
  changeState_Umpire_BeginState();
}
