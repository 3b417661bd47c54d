#pragma once

#include "engine/component.hpp"
#include "match/innings.hpp"

class Player;

/// Leads the keeper through every ball, and the bowler wherever his stumps are concerned: side steps, wides, takes,
/// stumpings, run-outs and the appeal.
class WicketKeeperManager : public engine::Component {
 public:
  static engine::Ref<WicketKeeperManager> wkm;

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
  bool catchingAndStumpingCompletedCanHaltForCelebration = false;
  /// The batsmen had crossed: they stay at the ends that they ran to.
  bool swapBatsmenCrossedInRunout = false;
  float batsmanFromCrease = 0;
  float runnerFromCrease = 0;

  /// Each frame while the ball is live.
  void wicketKeeperUpdate(InningStates::State currentState);
  void changeStateTo(InningStates::State inningStates);
  void resetVariables();

  void moveWicketKeeperToPositionInstantly();
  void moveWicketKeeperToPosition();
  void StopKeeperRotation();
  /// The batsman in danger dives.
  void Dive();

  /// -1 where the ball passes on the keeper's left, 1 on his right, 0 in front of him.
  static int GetBallSideToKeeper(float xDiff);
  bool CanCatchWK(engine::vec3 ballPos, float xDiff, float& xPos, float& yPos);

  void NotOutReactionByDRS();
  void CatchDropReaction();
  void BoundaryReaction();

  bool isKeeperStump() const;
  bool directHit() const;

 private:
  void wake() override;
};
