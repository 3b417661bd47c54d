#include "match/umpires/score_as_seen.hpp"

#include "ballplay/ball/ball_information_holder.hpp"
#include "fielding/player.hpp"
#include "match/in_play.hpp"
#include "match/innings/innings.hpp"
#include "score/ball_char.hpp"
#include "score/over_management.hpp"
#include "score/player_data.hpp"
#include "teams/team.hpp"

ScoreAsSeen::ScoreAsSeen() {
  if (!Innings::instance || Innings::instance->inningStates() < InningStates::ballHitTravelling) return;
  OverManagement& scorer = *innings().overManager;
  const auto delivery = ball().ballchar;
  if (!delivery || !delivery->reachedBoundary || delivery->isWicket || delivery == scorer.lastBall) return;

  Player &batsman = striker(), &bowler = *fieldingSide().currentBowler;
  const auto over = scorer.currentOver;
  putBack = [&scorer, &batsman, &bowler, over, overs = scorer.overs.size(), runs = scorer.totalRuns,
             last = scorer.lastBall, power = batsman.data->power, batted = *batsman.data->currentData,
             bowled = *bowler.data->currentData] {
    scorer.totalRuns = runs;
    scorer.lastBall = last;
    scorer.currentOver = over;
    scorer.overs.resize(overs);
    over->balls.pop_back();
    batsman.data->power = power;
    *batsman.data->currentData = batted;
    *bowler.data->currentData = bowled;
  };

  delivery->scoreOnThisBall = delivery->getScore();
  delivery->scoreTillThisDelivery = scorer.totalRuns += delivery->scoreOnThisBall;
  scorer.lastBall = delivery;
  over->addBall(delivery);
  if (over->isCompleted()) scorer.openOver();
  batsman.addPlayedBall(delivery);
  bowler.addBowledBallAndWicketsTaken(delivery, scorer);
}

ScoreAsSeen::~ScoreAsSeen() {
  if (putBack) putBack();
}
