#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "fielding/fielding_types.hpp"

namespace engine {
class Object;
}
namespace Kova::Core::Common {
struct PlayerData;
}
namespace Kova::Core::BowlingSystem {
class BallPath;
}

namespace Kova::Core::FieldingSystem {

using FielderRecord = std::shared_ptr<Common::PlayerData>;

struct FieldingCalculationInputs {
  std::vector<FielderRecord> players;
  std::map<std::string, engine::vec3> playersPosition;  // by key name
  const BowlingSystem::BallPath* ballPath = nullptr;
  float innerCircleRadiusForFielding = 0;
  bool isBatsmanTakingRun = false;
  float boundaryRadius = 0;
  float readyToFieldDeltaBL = 0;  // metres along z that the bowler runs on before he can field
  engine::vec3 battingWicketPosition{0};
  engine::vec3 bowlingWicketPosition{0};
  engine::vec3 centerFieldPosition{0};
  float bouncePosAfterHitMag = 0;  // metres from the middle of the ground to where the struck ball first lands
};

struct CatchCalculationsOutputs {
  bool canBeCatched = false;
  FielderRecord playerToCatch;
  float timeToCatch = 0;
  CatchType selectedCatchType = CatchType::NONE;
  std::shared_ptr<InterceptionPoint> catchPlayerIP = std::make_shared<InterceptionPoint>();
  float timeToBounce = 0;
  engine::vec3 bouncePoint{0};
};

struct FieldingCalculationsOutputs {
  bool isPrimaryFielderSelected = false;
  FielderRecord closestFielder;
  FielderRecord secondClosestFielder;
  bool isDeadBallState = false;
  bool isFieldingPossible = false;
  std::shared_ptr<InterceptionPoint> closestFielderIP = std::make_shared<InterceptionPoint>();
  std::shared_ptr<InterceptionPoint> secondClosestFielderIP = std::make_shared<InterceptionPoint>();
  FieldingAnimationType selectedFieldingType = FieldingAnimationType::NORMAL_REACH_EARLY_PICK;
  ReachEarlyThrowType _reachEarlyThrowType = ReachEarlyThrowType::UNDER_ARM;
  GrabAnimationType _grabAnimType = GrabAnimationType::TYPE_1;
};

/// How much time a kind of pick-up needs, in seconds.
struct FielderAnimation {
  FieldingAnimationType fieldingType;
  float minBallTimeRequired;
  float minFielderTimeRequired;
  float minDiffrenceInBallFielderReachTime;
};

/// Who can catch a struck ball, and who reaches it first on the ground, where, when and how.
class FieldingCore {
 public:
  /// In metres a second.
  static constexpr float fielderRunningSpeed = 7.5f;
  static constexpr engine::vec3 fielderInterceptPos{0, -1, 0};
  // clang-format off
  static constexpr std::array<FielderAnimation, 12> kAnimations{{
      //                                               ball   fielder  ball after fielder
      {FieldingAnimationType::NORMAL_REACH_EARLY_PICK, 0.2f,  0,       0.2f},
      {FieldingAnimationType::RUNNING_PICK,            0.2f,  0,       0.3f},
      {FieldingAnimationType::SLIDE_PICK,              0.5f,  0.5f,    0},
      {FieldingAnimationType::INNER_SLIDE_PICK,        0.56f, 0.56f,   0.2f},
      {FieldingAnimationType::DIVE,                    0.1f,  0,       0.1f},
      {FieldingAnimationType::RUNNING_INNER_PICK,      0.1f,  0,       0.1f},
      {FieldingAnimationType::RUNNING_OUTER_PICK,      0.1f,  0,       0.1f},
      {FieldingAnimationType::OUTER_BEHIND_PICK,       0.1f,  0,       0.3f},
      {FieldingAnimationType::CATCH_LOW,               0.1f,  0,       0.1f},
      {FieldingAnimationType::CATCH_CHEST,             0.1f,  0,       0.1f},
      {FieldingAnimationType::CATCH_HIGH,              0.1f,  0,       0.1f},
      {FieldingAnimationType::CATCH_GROUND,            0.1f,  0,       0.1f},
  }};
  // clang-format on

  /// Finds who catches the ball before it bounces. `canBeCatched` is false if nobody can.
  static CatchCalculationsOutputs CheckAndGetPlayerToCatch(const FieldingCalculationInputs& inputs);
  /// Finds who is first at a ball on the ground. Finds nobody if the ball reaches the boundary before.
  static FieldingCalculationsOutputs GetClosestFeilder(const FieldingCalculationInputs& inputs);
  /// Returns on which side of `origin` the target lies. Targets less than `offset` aside count as FORWARD or BACKWARD,
  /// by the sign of z alone.
  static Direction GetTargetDirection(const engine::Object& origin, engine::vec3 target, float offset);
};

}  // namespace Kova::Core::FieldingSystem
