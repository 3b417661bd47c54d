#include "match/suspense.hpp"

#include <algorithm>
#include <cmath>

#include "match/day_system.hpp"
#include "match/in_play.hpp"
#include "match/innings/innings.hpp"
#include "match/match.hpp"
#include "match/played_mode.hpp"
#include "score/over_management.hpp"
#include "teams/team.hpp"

using engine::clamp01;

namespace {

constexpr int kBallsOfOver = 6;

/// How the sides bat in this match: runs of a ball, and balls until a wicket.
struct Batting {
  float pace, stay;
};

/// The shorter the days of a Test are, the faster sides bat.
Batting battingUntilNow() {
  int runs = 0, balls = 0, wickets = 0;
  for (int i = 0; i <= Match::mmd->currentInnings->inningIndex; ++i) {
    const Innings& innings = *Match::mmd->allInnings[static_cast<std::size_t>(i)];
    runs += innings.overManager->totalRuns;
    balls += innings.overManager->TotalBallsBowled;
    wickets += innings.wicketsFallen;
  }
  const auto bowled = static_cast<float>(std::max(balls, 1));
  return {static_cast<float>(runs) / bowled, bowled / static_cast<float>(std::max(wickets, 1))};
}

/// The chance that a sum stays below `limit`, if it usually comes to `usual` and strays from that by `spread`.
float chanceBelow(float limit, float usual, float spread) {
  return 0.5f * std::erfc((usual - limit) / (std::sqrt(2.0f) * std::max(spread, 0.01f)));
}

}  // namespace

float Chase::prospects() const {
  constexpr float kSpreadOfBall = 1.8f;  // runs
  if (runs <= 0) return 1;
  if (wickets <= 0) return 0;
  const float left = static_cast<float>(balls), lasting = stay * static_cast<float>(wickets);
  const float spreadOfWickets = stay * std::sqrt(static_cast<float>(wickets));  // balls
  const float spread = left < lasting ? kSpreadOfBall * std::sqrt(left) : pace * spreadOfWickets;
  const float wins = 1 - chanceBelow(static_cast<float>(runs) - 0.5f, pace * std::min(left, lasting), spread);
  const float draws = canBeDrawn ? (1 - wins) * (1 - chanceBelow(left, lasting, spreadOfWickets)) : 0;
  return wins + draws / 2;
}

float Chase::suspense() const {
  if (runs <= 0 || balls <= 0 || wickets <= 0) return 0;
  constexpr float kTight = 0.4f;
  Chase boundary = *this, wicket = *this;
  --boundary.balls, --wicket.balls;
  boundary.runs -= 4;
  --wicket.wickets;
  return clamp01((boundary.prospects() - wicket.prospects()) / kTight);
}

float suspense() {
  const Match& match = *Match::mmd;
  const Innings& innings = *match.currentInnings;
  const OverManagement& scorer = *innings.overManager;
  const int wickets = match.powers.wicketsToLose() - innings.wicketsFallen;
  const int balls = kBallsOfOver * match.noOfOvers, inOver = scorer.currentOver->getCountableDeliveries();
  const int left = balls - kBallsOfOver * scorer.totalOvers() - inOver;
  const bool isLast = innings.inningIndex == 3;
  const int behind =
      innings.bowlingTeam->getTotalRunsScoredInAllInnings() - innings.battingTeam->getTotalRunsScoredInAllInnings();
  if (isTestMatch() && (isLast || (innings.inningIndex == 2 && behind > 0))) {
    constexpr int kOutOfReach = 10000;  // who is behind before the last innings can only hold out for a draw
    const int ofMatch = kBallsOfOver * (DaySystem::oversRemainingInMatch() + 1) - inOver;
    const Batting usual = battingUntilNow();
    return Chase{isLast ? behind + 1 : kOutOfReach, ofMatch, wickets, usual.pace, usual.stay, true}.suspense();
  }
  if (isChase()) {
    const int asked = match.target - PlayedMode::ofMatch().play().runs;
    const auto all = static_cast<float>(std::max(balls, 1));
    const float pace = std::max(static_cast<float>(asked) / all, 1.0f);  // a low target does not slow a side down
    return Chase{match.runsNeeded(), left, wickets, pace, 10 + all / 12}.suspense();
  }

  constexpr float kMostBeforeChase = 0.35f;
  const auto share = [](int done, int of) { return clamp01(static_cast<float>(done) / static_cast<float>(of)); };
  const float lost = share(innings.wicketsFallen, innings.wicketsFallen + std::max(wickets, 1));
  const float over = isTestMatch() ? lost : std::max(lost, share(balls - left, std::max(balls, 1)));
  return innings.isComplete ? 0 : kMostBeforeChase * over * over;
}
