#pragma once

#include "engine/component.hpp"

class Player;

/// Running between the wickets: whether a run can be completed, who goes where, and how many were run.
class BattingManager : public engine::Component {
 public:
  static engine::Ref<BattingManager> bm;

  engine::Object& battingPosition = anchor("battingPosition");  // the striker's mark, for a right-hander
  engine::Object& actual = anchor("actual");                    // the same, mirrored for a left-hander
  engine::Object& runnerPosition = anchor("runnerPosition");
  engine::Object& resetPositionForBatsman = anchor("resetPositionForBatsman");

  bool onlySingleRun = false;
  bool onlyDoubleRun = false;
  bool isPlayerWaitingOutside = false;  // both stand at their turning points
  bool takingRun = false;
  bool willBoundaryHit = false;
  bool isRunCanceled = false;
  bool isNextRunPossible = true;
  int runBtnClickCount = 0;
  float consumeTime = 0;  // of the fielding side, since the hit
  float skipTime = 0;
  float actualRemainTime = 0;
  float waitForFielderAnimation = 0;
  float timeToReachInterceptionPoint = 0;
  float ballDistance = 0;
  float ballReturnTime = 0;

  /// 1 for a run, 1.3 for a boosted one.
  void takeRun(float speedMultiplier);
  void cancelRun();
  float getBallRemainReturnTime();
  void calculateReturningTimeOfBall();
  float getFielderAnimHoldTime();
  bool isBoundary();

  void CompleteRun();
  void CompleteRunRB();
  void CompleteCancelRun();

  // Between two balls.
  void moveBatsmanNRunnerToPosition();
  void moveBatsmanToPositionInstantly();
  void moveRunnerToNewPositionInstantly();

 private:
  void wake() override;
  void update() override;
};
