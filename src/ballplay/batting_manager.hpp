#pragma once

#include <functional>

#include "engine/single.hpp"

class Player;

/// Running between the wickets: whether a run can be completed, who goes where, and how many were run.
class BattingManager : public engine::Single<BattingManager> {
 public:
  static inline engine::Ref<BattingManager>& bm = instance;

  engine::Object& battingPosition = anchor("battingPosition");  // the striker's mark, for a right-hander
  engine::Object& actual = anchor("actual");                    // the same, mirrored for a left-hander
  engine::Object& runnerPosition = anchor("runnerPosition");
  engine::Object& resetPositionForBatsman = anchor("resetPositionForBatsman");

  bool onlySingleRun = false;
  bool onlyDoubleRun = false;
  bool isPlayerWaitingOutside = false;  // both stand at their turning points, ready for another run
  bool takingRun = false;
  bool willBoundaryHit = false;
  bool isRunCanceled = false;
  bool isNextRunPossible = true;
  int runBtnClickCount = 0;  // since the delivery
  float consumeTime = 0;     // of the fielding side, since the hit
  float skipTime = 0;
  float actualRemainTime = 0;
  float waitForFielderAnimation = 0;
  float timeToReachInterceptionPoint = 0;
  float ballDistance = 0;
  float ballReturnTime = 0;

  /// 1 for a run, 1.3 for a boosted one.
  void takeRun(float speedMultiplier);
  void cancelRun();
  /// Seconds until the ball can be back at the stumps.
  float getBallRemainReturnTime();
  /// Works out when the fielder has it and how long he throws; somebody must be going for it.
  void calculateReturningTimeOfBall();
  float getFielderAnimHoldTime();
  /// Nobody stops it: then no more than one run makes sense, and the buttons for it go.
  bool isBoundary();

  void CompleteRun();
  void CompleteRunRB();
  void CompleteCancelRun();

  // Between two balls.
  void moveBatsmanNRunnerToPosition();
  void moveBatsmanToPositionInstantly();
  void moveRunnerToNewPositionInstantly();

 private:
  void update() override;

  void backUp();
  void groundBats();
  void carryBats();
  void judgeNextRun();
  /// `isLast`: he runs past the crease, and no run follows.
  void send(Player& batsman, bool toKeepersEnd, bool isLast, float speed, std::function<void()> arrived);
  void countRun();
  void resetStriker();
};
