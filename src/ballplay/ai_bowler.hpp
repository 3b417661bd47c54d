#pragma once

#include <array>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "ballplay/ball_delivery.hpp"

namespace Kova::Core::Common {
struct BallChar;
}

namespace Kova::Core::BowlingSystem {

/// How often the computer bowls which length and line, in percent.
struct AIBallsDistribution {
  float AI_chance_York = 0;
  float AI_chance_Full = 0;
  float AI_chance_Good = 0;
  float AI_chance_Short = 0;
  float AI_chance_VShort = 0;
  float AI_chance_Off1 = 0;
  float AI_chance_Off2 = 0;
  float AI_chance_Mid1 = 0;
  float AI_chance_Mid2 = 0;
  float AI_chance_Leg1 = 0;
};

/// Something to do, and how often.
struct Case {
  float percent = 0;
  std::function<void()> case_execute;

  float Percent() const { return percent / 100; }
  void Execute() const {
    if (case_execute) case_execute();
  }
};

/// Where something may lie, as a share of a way.
struct Band {
  float min = 0;
  float max = 0;
};

/// The computer's bowler: draws a line and a length, and a ball that fits.
class AI {
 public:
  AI() = default;
  AI(const AI&) = delete;
  AI& operator=(const AI&) = delete;

  void Init(const AIBallsDistribution& ballDistribution);
  /// Takes the chances of this bowler, or without one those given at `Init`.
  void ChangeCasesForDynamicSwitchCase(const Common::BowlingAbility* currentBowler);
  /// The same record every time: copy what must outlive the next call.
  const BallDeliveryOutcome& GetNextball(const BallDeliveryInputs& inputs,
                                         std::shared_ptr<const Common::BallChar> lastBall);
  float SpeedSelector(float minSpeed, float maxSpeed) const;

  static void ChoiceRandom(std::span<const Case> items);
  static int GetRandom(const std::vector<float>& probability);
  /// A ball of this length, of those that he bowls; any of his where none is.
  static BallInputs& GetSelectedBallDelivery(const std::vector<Common::BallDelivery>& allDeliveryType,
                                             PitchLength pitchLength);
  static float GetTurnOrSwing(BallInputs& selectedBall, const Common::BowlingAbility& ba);

  float consistency = 0.2f;  // how far a speed is pulled to the last one

 private:
  void CreateCasesForDynamicSwitchCase();
  void bowl(PitchLength length);
  void GenerateV2(PitchLength length);
  void GenerateYorkV1();
  void GenerateShortV1();
  void GenerateFullV1();
  void GenerateGoodV1();
  void GenerateShortForFTUE();
  float pitchFactor() const;
  engine::vec3 aim() const;
  engine::vec3 bounceTowards(engine::vec3 aimedAt, PitchLength length) const;

  std::array<Case, 5> lines;
  std::array<Case, 5> lengths;
  Band line;
  AIBallsDistribution aiBallsDistribution;
  BallDeliveryInputs given;
  BallDeliveryOutcome chosen;
  std::shared_ptr<const Common::BallChar> lastBall;
};

}  // namespace Kova::Core::BowlingSystem
