#pragma once

#include <optional>

#include "ballplay/bowling/bowling_action.hpp"
#include "engine/single.hpp"

class Player;
/// The bowler between two balls: his side and action, his mark, his run-up and the moment the ball leaves his hand.
class BowlerManager : public engine::Single<BowlerManager> {
 public:
  static inline engine::Ref<BowlerManager>& bm = instance;

  float bowlingSide = -1;  // 1 right, -1 left of the stumps
  engine::Ref<Player> currentBowler;
  engine::Ref<engine::Animator> bowlerAnimator;
  engine::Object& bowlingPosition = *new engine::Object("bowlingPosition", &object);  // the bowler's mark
  bool readyToBowl = false;  // the bowler has been seen in his run-up, so that the ball may leave his hand
  bool hasBowlerAppealed = false;

  void loadBowlerCharacteristics();
  void changeBowlingSide(int side);
  /// Lets the computer's bowler change sides by chance, after a boundary.
  void changeBowlingSide();
  void moveBowlerToBowlingPosition();
  void moveBowlerToBowlingPositionInstantly();
  /// Lets the computer's medium pacer begin to run while the rules have him rest.
  void rest();
  void beginBowling();
  /// Called in each frame of the run-up.
  void bowlerRunning() { UpdateBowler(); }
  void UpdateBowler();
  /// Seconds until the ball leaves the bowler's hand; none outside the run-up.
  std::optional<float> timeToRelease() const;
  void BallDeliveryAction();

  // Do nothing: a change of bowler, the start of an innings and a frame between balls need no work here.
  void changeBowler() {}
  void startBowlerManager() {}
  void updateBowlerManager() {}

  void CatchDropReaction();
  void DropCatchBowlerReaction();
  /// Shows the bowler's anger after a boundary. `number` is 1 for a six, 2 for a four.
  void BoundaryReaction(int number);
  void NotOutReaction();
  void BatsmanAndRunnerPosAfterHittingBoundary();

 private:
  void start() override { BowlingAction::InitialiseActions(); }
  void lateUpdate() override;
  static bool restsBeforeRunUp();

  /// Prepares the bowler for a reaction: resets his animator, stands him at `place`, and moves the ball out of sight.
  engine::Animator& placeForReaction(const engine::Object& place);
  const engine::Object& reactionPlace() const;
};
