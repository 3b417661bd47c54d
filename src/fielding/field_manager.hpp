#pragma once

#include <string>
#include <vector>

#include "engine/event.hpp"
#include "engine/single.hpp"
#include "fielding/fielding_core.hpp"

class FieldArrangement;
class FieldPosition;
class Player;

/// Directs the fielding side: places it, and on the first frame of a struck ball decides once who goes for it.
class FieldManager : public engine::Single<FieldManager> {
 public:
  using CatchType = Kova::Core::FieldingSystem::CatchType;
  using FieldingAnimationType = Kova::Core::FieldingSystem::FieldingAnimationType;
  using ReachEarlyThrowType = Kova::Core::FieldingSystem::ReachEarlyThrowType;
  using GrabAnimationType = Kova::Core::FieldingSystem::GrabAnimationType;
  using Players = std::vector<engine::Ref<Player>>;

  static inline engine::Ref<FieldManager>& fm = instance;

  /// The last one is the captain's own.
  std::vector<engine::Ref<FieldArrangement>> fieldArrangements;
  int activeIndex = 0;

  // The ball in play.
  Players players;
  engine::Ref<Player> closestP, secondClosestP;
  bool canBeCatched = false;
  CatchType selectedCatchType = CatchType::NONE;
  FieldingAnimationType selectedFieldingAnimationType = FieldingAnimationType::NONE;
  ReachEarlyThrowType reachEarlyThrowType = ReachEarlyThrowType::NONE;
  GrabAnimationType grabAnimType = GrabAnimationType::NONE;
  ThrowType throwType = ThrowType::None;
  ThrowEnd throwEnd = ThrowEnd::None;
  bool isFieldingPossible = false;
  bool isFieldingAssignmentDone = false;
  bool justEnteredBallBallHitTravelling = false;
  /// The user has chosen the throw.
  bool manualInputRegistered = false;
  /// The keeper takes an edge.
  bool wkCatching = false;
  /// Where a ball that nobody stops crosses the boundary.
  engine::vec3 ballPosAtBoundary{0};
  /// Once for each ball the standing men relax.
  bool isIdealAnimationPlay = false;
  /// What the fielder is doing, for developers.
  std::string fieldTypeText;
  /// Degrees that a head turns before the body follows.
  float angleRequiredToStartRotation = 60;

  /// Whether it is a catch, who, and how: for a user who fields by hand.
  engine::Event<bool, Player&, FieldingAnimationType, ReachEarlyThrowType> OnFielderSelection;

  FieldArrangement* currentArrangement() const;
  void setCurrentArrangement(const FieldArrangement& arrangement);
  static float fielderRunningSpeed() { return Kova::Core::FieldingSystem::FieldingCore::fielderRunningSpeed; }
  static engine::vec3 fielderInterceptPos() { return Kova::Core::FieldingSystem::FieldingCore::fielderInterceptPos; }

  // Between two balls.
  /// The computer's captain sends the nearest man on the boundary to where two hits of this over have gone in the air.
  /// Whom he has sent before goes back first, also when the user leads the side.
  void guardBoundary(bool isComputers);
  void assignPositions();
  void assignFielderPositions(const Players& fielders, FieldArrangement& arrangement);
  void moveToFieldingPositions();
  void moveToFieldingPositionsInstantly();
  void ResetOnBallStart();

  // Poses.
  void makeAllFieldersReady();
  void normalFielderReadyAnimation();
  void makeSlipFielderReady();
  void makeNormalFielderIdle();
  void makeFielderIdle();
  void makeSlipFieldersIdeal();
  void makeAllFieldersClap();
  void makeAllFieldersAppeal();

  /// Each frame of a struck ball.
  void FielderUpdate();
  /// The ball is in the keeper's gloves; tells whether the batsman is out.
  bool WK_CaughtCallback();

 private:
  void wake() override;
  void update() override;

  /// The man whom `guardBoundary` has moved, and where he stands in his field.
  engine::Ref<FieldPosition> movedMan;
  engine::vec3 ownPlace{0};

  // The choice, in its order.
  bool keeperTakesEdge();
  void forgetLastBall();
  void makeFieldersFree();
  Kova::Core::FieldingSystem::FieldingCalculationInputs situation() const;
  bool CheckCatchAndGetPlayer();
  void startCatch();
  void SelectClosestFielder();
  void ExecuteFieldingAnimation(Player& player, FieldingAnimationType type);
  void bowlerForPickAttempt();
  void SelectSecondClosestFielder();
  void HandleSlipFielderReactions();
  void FindNearestPlayerToBoundary();
  int planChase(Player& player, float ballTime);
  Player* rosterPlayer(const Kova::Core::FieldingSystem::FielderRecord& record) const;

  engine::Routine _moveFieldersNeck(engine::vec3 target);
  engine::Routine _DeadBallState();
};
