#pragma once

#include <optional>

#include "ballplay/bowling_action.hpp"
#include "engine/single.hpp"

class Player;
namespace engine {
class Animator;
}

/// The bowler between two balls: his side and action, his mark, his run-up and the moment the ball leaves his hand.
class BowlerManager : public engine::Single<BowlerManager> {
 public:
  static inline engine::Ref<BowlerManager>& bm = instance;

  float bowlingSide = -1;  // 1 right, -1 left of the stumps
  engine::Ref<Player> currentBowler;
  engine::Ref<engine::Animator> bowlerAnimator;
  engine::Object& bowlingPosition = *new engine::Object("bowlingPosition", &object);  // the bowler's mark
  bool readyToBowl = false;                                                           // his delivery stride was seen
  bool hasBowlerAppealed = false;

  void loadBowlerCharacteristics();
  void changeBowlingSide(int side);
  /// After a boundary the computer's bowler may try the other side.
  void changeBowlingSide();
  void moveBowlerToBowlingPosition();
  void moveBowlerToBowlingPositionInstantly();
  void beginBowling();
  /// Each frame of the run-up.
  void bowlerRunning() { UpdateBowler(); }
  void UpdateBowler();
  /// Seconds until the ball leaves his hand; none outside the run-up.
  std::optional<float> timeToRelease() const;
  void BallDeliveryAction();

  // A change of bowler, an innings' start and a frame between balls ask nothing of it.
  void changeBowler() {}
  void startBowlerManager() {}
  void updateBowlerManager() {}

  void CatchDropReaction();
  void DropCatchBowlerReaction();
  /// 1 after a six, 2 after a four.
  void BoundaryReaction(int number);
  void NotOutReaction();
  void BatsmanAndRunnerPosAfterHittingBoundary();

 private:
  void start() override;

  /// Before a reaction: his machine is reset, he stands in the camera's view, and the ball is out of sight.
  engine::Animator& placeForReaction(const engine::Object& place);
  const engine::Object& reactionPlace() const;
};
