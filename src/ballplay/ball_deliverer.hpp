#pragma once

#include <memory>
#include <optional>

#include "ballplay/ai_bowler.hpp"
#include "ballplay/ball_delivery.hpp"
#include "ballplay/ball_path.hpp"
#include "ballplay/ball_path_v2.hpp"
#include "engine/single.hpp"

namespace Kova::Core::Common {
struct BallChar;
}

/// Turns a choice of delivery into a delivered ball, and knows where that ball will be.
class BallDeliverer : public engine::Single<BallDeliverer> {
 public:
  static inline engine::Ref<BallDeliverer>& bd = instance;

  // The way of the delivery, under swipe and under joystick.
  Kova::Core::BowlingSystem::BallPath& ballPath = object.add<Kova::Core::BowlingSystem::BallPath>();
  Kova::Core::BowlingSystem::BallPathV2& ballPathV2 = object.add<Kova::Core::BowlingSystem::BallPathV2>();

  // The bowler's limits: km/h under joystick, m/s under swipe.
  float maxInternalBallSpeed = 0;
  float minInternalBallSpeed = 0;

  std::shared_ptr<Kova::Core::Common::BallChar> ballChar;
  Kova::Core::BowlingSystem::BallDeliveryOutcome ballInputs;
  Kova::Core::BowlingSystem::AI bowlinngAICore;
  float timeInFlightSinceBowled = 0;
  engine::Object& bounceAt = *new engine::Object("bounceAt", &object);  // carries the `BounceAt` marker
  engine::Object& finalBallPosition = *new engine::Object("finalBallPosition", &object);  // where the ball crosses z 10
  bool isAIBallGenrated = false;
  bool setNoBall = false;
  bool isNoBallForced = false;  // of the ball in play: not even a wide takes it back

  static constexpr float kRestingLength = 4.5f;  // where the mark lies before anybody moves it

  /// For a new innings: on the way from the bowler's side to the stumps.
  void restMark();
  void updateSpeedLimitsBasedOnCurrentBowler();
  void ChangeCasesForDynamicSwitchCase();
  /// Once for each delivery.
  void GenerateNextAIBall();
  /// The same from the other device's choice alone.
  void GenerateNextAIBallMP();
  void GenerateAIballForJoystick();
  std::shared_ptr<Kova::Core::Common::BallChar> GetNextBallUser();
  std::shared_ptr<Kova::Core::Common::BallChar> GetNextBallAI();
  void DeliverBall();
  void GenerateBallPath();
  /// Rebuilds the path of a ball that was bowled before.
  void MakeHawkEyeCalculations(std::shared_ptr<Kova::Core::Common::BallChar> delivery);
  void ForceNoBall();

  /// What the computer knows before it chooses a ball for the current bowler.
  Kova::Core::BowlingSystem::BallDeliveryInputs GetAIBallDeliveryInput() const;

  // The delivered ball. Times count from the release.
  engine::vec3 GetBallPositionAtZ(float z) const;
  engine::vec3 GetBallPositionAtTime(float t) const;
  /// As an umpire sees it. Under joystick the strokes reckon with a path that lies a little above the ball's.
  engine::vec3 seenAtZ(float z) const;
  engine::vec3 seenAtTime(float t) const;
  float GetTimeToReachZfromBalledPosition(float z) const;
  float GetTimeToReachBouncePos() const;
  float GetTimeToReachZFromBouncePosition(float z) const;
  float GetTimeToReachFinalPosFromBouncePos() const;
  float GetTimetimeToReachZ2fromZ1(float z2, float z1) const;
  /// Seconds from now until the computer's ball is at this depth, from the run-up on; below 0 once it is past.
  std::optional<float> timeUntilBallIsAt(float z);

  /// Fills the table of all kinds of delivery anew.
  static void SetupBallTypes();
  /// What a speed in km/h is divided by under joystick.
  static float GetSpeedFactor(float speed);
  /// What the speed in a delivery's record was when it was chosen.
  static float GetKmh(float recorded);

 private:
  void wake() override;
  void start() override;

  void prepare(const Kova::Core::BowlingSystem::BallDeliveryOutcome& outcome);
  void throwPath(engine::vec3 from, engine::vec3 to, float speed, float deviation, int side);
  engine::Routine followDelivery();
  float heightAboveBall(float t) const;
  bool isLive() const;
};
