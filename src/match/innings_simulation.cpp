// Overs that are played without animation.

#include <algorithm>
#include <cmath>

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
#include "teams/player_info.hpp"

using namespace Kova::Core::Common;
using simulation::SimulationTargets;
using simulation::SimulatorBrain;

namespace {

constexpr int kStretch = 10;  // overs that are planned at once

/// Above 0 where the men who are in and those who come next bat better than the others bowl; 1 is a world of a
/// difference.
float advantage(const Innings& innings) {
  constexpr std::size_t kNext = 4, kBowlers = 5;
  float batting = 0, bowling = 0;
  std::size_t men = 0;
  for (const auto& player : innings.battingTeam->rosterPlayers) {
    if (men == kNext) break;
    if (player->data->isOut()) continue;
    batting += static_cast<float>(player->data->info->battingSkill);
    ++men;
  }
  const auto& bowlers = innings.bowlingTeam->bowlers;
  const std::size_t count = std::min(kBowlers, bowlers.size());
  for (std::size_t i = 0; i < count; ++i) bowling += static_cast<float>(bowlers[i]->data->info->bowlingSkill);
  if (men == 0 || count == 0) return 0;
  return (batting / static_cast<float>(men) - bowling / static_cast<float>(count)) / 55;
}

/// Draws what the next overs bring: around what is usual in a match of this length, by how good both sides are.
void plan(const Innings& innings, int overs) {
  constexpr float kUsualTail = 0.7f;  // as many wickets fall; the rest are those of men who bat worse
  const Match& match = *Match::mmd;
  engine::Random& random = engine::matchRandom();
  const auto length = static_cast<float>(match.noOfOvers), stretch = static_cast<float>(overs);
  const float better = advantage(innings) + 0.25f * engine::Random(match.seed).range(-1.0f, 1.0f);  // the day's pitch
  float wicketRate = kUsualTail * SimulationTargets::fowRateWRTDayOvers.getValue(length) * std::exp(-0.9f * better);
  if (match.powers.availableWickets >= 1 && match.powers.availableWickets <= 9)
    wicketRate *= static_cast<float>(match.powers.availableWickets) / 11;
  int wickets = 0;
  for (int ball = 0; ball < 6 * overs; ++ball) wickets += random.value() < wicketRate / 6;
  const float luck = random.range(0.6f, 1.4f);
  const float runRate = SimulationTargets::runRateBowlingWRTDayOvers.getValue(length) * std::exp(0.4f * better) * luck;
  SimulatorBrain::Set(static_cast<int>(std::lrint(runRate * stretch)), 6 * overs, wickets);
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

/// Nobody raises his bat afterwards for a fifty or a hundred that was not seen.
void passMilestones(const Team& side) {
  for (Player* const batsman : side.batsmen()) {
    batsman->hasCelebrated50 |= batsman->data->runsScored() >= 50;
    batsman->hasCelebrated100 |= batsman->data->runsScored() >= 100;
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
  int planned = 0;                                                 // balls

  for (int i = 1; i <= 6 * overs || tillDayEnd; ++i) {
    if (i > planned) {
      const int next = std::clamp(overs - planned / 6, 1, kStretch);
      plan(*this, next);
      planned += 6 * next;
    }
    const auto ball = overManager->getNewBall();
    ball->setBallChar({0, 0, 0}, {0, 0, 10}, BallType::SPIN, 0, 25, BallDelivery::STR, 0.66f);
    ball->isSimulated = true;
    takeGuard();
    setOutcome(ball, SimulatorBrain::sb->pickNext(), *battingTeam->currentBatsman);
    score(ball, true);
    passMilestones(*battingTeam);
    switchPlayer = true;

    if (!umpire.checkIfInningOrMatchSummary() && wicketsFallen >= match.powers.wicketsToLose())
      umpire.forceInningOrMatchEnd = true;
    const bool over = umpire.checkIfInningOrMatchSummary();
    const bool dayOver = isTestMatch() && DaySystem::isDayOver();
    if (over)
      InningSummary::instance->showVideoAdOnInningEnd = false;
    else if (dayOver || (i == 6 * overs && !tillDayEnd))
      umpire.Serialise();
    umpire.UmpireMatchSummaryOrInningSummaryChecksAndShow();
    if (over) PlayerGOholder::pp->ResetPlayerOnUnload();
    if (over || dayOver) break;
  }
  changeState_Umpire_BeginState();
}
