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
  /// Below 0 where this one is rarer than the other, above 0 where it is more frequent.
  int CompareTo(const Case& other) const { return (Percent() > other.Percent()) - (Percent() < other.Percent()); }
};

/// Where something may lie, as a share of a way.
struct Band {
  float min = 0;
  float max = 0;
};

/// Lines, from the wide marker on the off side (0) to the one on the leg side (1).
struct HorizontalPitchPositions {
  static constexpr Band Off1{0, 0.166f}, Off2{0.166f, 0.332f}, Mid1{0.332f, 0.448f}, Mid2{0.448f, 0.616f},
      Leg1{0.616f, 0.75f};
};

/// Lengths under swipe, from the release (0) to the point that is aimed at (1).
struct VerticalPitchDivisions {
  static constexpr Band York{0.9f, 1}, Full{0.7f, 0.9f}, Good{0.6f, 0.7f}, Short{0.5f, 0.6f};
};

/// The joystick controls know the bouncer, too.
struct VerticalPitchDivisionsV2 : VerticalPitchDivisions {
  static constexpr Band VShort{0.48f, 0.5f};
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

  // A ball of one length on the line that was drawn last, for the controls in use.
  void GenerateYork() { cdI.isBowlingV2 ? GenrateYorkV2() : GenrateYorkV1(); }
  void GenerateFull() { cdI.isBowlingV2 ? GenerateFullV2() : GenerateFullV1(); }
  void GenerateGood() { cdI.isBowlingV2 ? GenerateGoodV2() : GenerateGoodV1(); }
  void GenerateShort() { cdI.isBowlingV2 ? GenerateShortV2() : GenerateShortV1(); }
  void GenerateVeryShort() { cdI.isBowlingV2 ? GenerateVeryShortV2() : GenerateShortV1(); }

  // Joystick: with a kind of ball that suits the length.
  void GenrateYorkV2() { GenerateV2("York", PitchLength::Yorker, VerticalPitchDivisionsV2::York); }
  void GenerateFullV2() { GenerateV2("Full", PitchLength::Full, VerticalPitchDivisionsV2::Full); }
  void GenerateGoodV2() { GenerateV2("Good", PitchLength::Good, VerticalPitchDivisionsV2::Good); }
  void GenerateShortV2() { GenerateV2("Short", PitchLength::Short, VerticalPitchDivisionsV2::Short); }
  void GenerateVeryShortV2() { GenerateV2("Very Short", PitchLength::VeryShort, VerticalPitchDivisionsV2::VShort); }

  // Swipe: bounce, turn and speed alone.
  void GenrateYorkV1();
  void GenerateFullV1();
  void GenerateGoodV1();
  void GenerateShortV1();
  void GenerateShortForFTUE();

  float consistency = 0.2f;  // how far a speed is pulled to the last one
  BallDeliveryInputs cdI;    // of the last call
  BallDeliveryOutcome cdO;

 private:
  void CreateCasesForDynamicSwitchCase();
  void GenerateV2(const char* name, PitchLength length, Band band);
  float pitchFactor() const;
  engine::vec3 aim() const;
  engine::vec3 bounceTowards(engine::vec3 aimedAt, Band length) const;

  std::array<Case, 5> lines;    // from the off side
  std::array<Case, 5> lengths;  // from the yorker
  Band line;
  AIBallsDistribution aiBallsDistribution;
  std::shared_ptr<const Common::BallChar> lastBall;
};

}  // namespace Kova::Core::BowlingSystem
