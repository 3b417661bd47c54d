#pragma once

#include "engine/single.hpp"
#include "match/innings.hpp"

class Player;

/// Leads the keeper through every ball, and the bowler wherever his stumps are concerned: side steps, wides, takes,
/// stumpings, run-outs and the appeal.
class WicketKeeperManager : public engine::Single<WicketKeeperManager> {
 public:
  /// He takes the ball in front of him.
  static constexpr float kGlovesAhead = 0.4f;

  static inline engine::Ref<WicketKeeperManager>& wkm = instance;

  engine::Object& keperPosition = anchor("keperPosition");
  // Where a direct hit strikes.
  engine::Object& keeperStumpHit = anchor("keeperStumpHit");
  engine::Object& bowlerStumpHit = anchor("bowlerStumpHit");
  /// The hand or the stumps that the ball is thrown at.
  engine::Ref<engine::Object> stumpToCompare;
  engine::vec3 throwAtFromPlayer{0};

  engine::Ref<Player> keeper;
  /// He will not hold the next catch.
  bool WkCatchDrop = false;
  /// The stumps were broken; the ball is dead when the appeal is over.
  bool catchingAndStumpingCompletedCanHaltForCelebration = false;
  /// The batsmen had crossed: they stay at the ends that they ran to.
  bool swapBatsmenCrossedInRunout = false;
  // From the crease of the broken wicket, at a run-out.
  float batsmanFromCrease = 0;
  float runnerFromCrease = 0;

  /// Each frame while the ball is live.
  void wicketKeeperUpdate(InningStates::State currentState);
  void changeStateTo(InningStates::State inningStates);
  /// Without effect: nothing is kept from one ball to the next.
  static void resetVariables() {}

  void moveWicketKeeperToPositionInstantly();
  void moveWicketKeeperToPosition();
  void StopKeeperRotation();
  /// The batsman in danger dives.
  void Dive();
  /// The keeper's, and the bowler's too if he has a part in it.
  void appeal(bool bowlerToo);

  /// Whether the delivered ball is a wide, unless somebody is in its way.
  static bool passesWide();
  /// -1 where the ball passes on the keeper's left, 1 on his right, 0 in front of him.
  static int GetBallSideToKeeper(float xDiff);
  /// Chooses the kind of catch, and for a blended one where the gloves go.
  static bool CanCatchWK(engine::vec3 ballPos, float xDiff, float& xPos, float& yPos);

  // At the end of a ball, in the cameras' view.
  void NotOutReactionByDRS();
  void CatchDropReaction();
  void BoundaryReaction();

  /// The keeper receives the throw.
  bool isKeeperStump() const;
  bool directHit() const;

 private:
  // Before the hit.
  void getReady();
  void followDelivery();
  void comeUp() const;
  void KeeperAlign();
  /// Also tells whether the keeper must gather the ball.
  bool CheckWide();
  void KeeperCollect();

  // After it.
  void IdleAnimation();
  void BowlerStumpingPosition();
  void SlowDownCheck() const;
  void ToggleDive();
  void ReceiveBall();

  // The ball comes back.
  engine::Routine receive(float afterSeconds);
  engine::Routine breakStumps();
  engine::Routine celebrate();
  engine::Routine rotateKeeper();
  void take(bool toStump);
  void ResetAnimations();
  Player& receiver() const;
  Player& inDanger() const;
  /// Both have reached the creases that they ran to.
  bool IsRunCompleted() const;
  bool isAtKeepersEnd() const;
  void CheckStumping2();
  bool IsRunout() const;
  void SetOut();

  engine::vec3 besideStumps(const engine::Object& stumps) const;
  void takeMark();
  engine::Ref<Player> placeForReaction();

  // Once for each ball.
  bool BowlerAtWicket = false;
  bool runOnlyOnce = false;
  bool receivingBall = false;
  float sinceHit = 0;
  engine::RoutineHandle rotation;
};
