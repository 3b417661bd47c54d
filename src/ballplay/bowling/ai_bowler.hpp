#pragma once

#include <array>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "ballplay/bowling/ball_delivery.hpp"
#include "core/forward.hpp"

struct Difficulty;

namespace Kova::Core::BowlingSystem {

/// How often the computer bowls each length and each line, in percent.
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

  static AIBallsDistribution of(const Difficulty& difficulty);
};

/// An action, and how often it is drawn.
struct Case {
  float percent = 0;
  std::function<void()> case_execute;

  float Percent() const { return percent / 100; }
  void Execute() const {
    if (case_execute) case_execute();
  }
  /// Compares how often two cases are drawn: below 0 if this one is rarer than `other`, above 0 if it is more frequent.
  int CompareTo(const Case& other) const { return (Percent() > other.Percent()) - (Percent() < other.Percent()); }
};

/// A range on the way from one point to another, as shares of that way: 0 is its start, 1 its end.
struct Band {
  float min = 0;
  float max = 0;
};

/// The lines that a ball can be aimed at, from the wide marker on the off side (0) to the one on the leg side (1).
struct HorizontalPitchPositions {
  static constexpr Band Off1{0, 0.166f}, Off2{0.166f, 0.332f}, Mid1{0.332f, 0.448f}, Mid2{0.448f, 0.616f},
      Leg1{0.616f, 0.75f};
};

/// Where the lengths bounce with the swipe controls, from the bowler's release (0) to the point that is aimed at (1).
struct VerticalPitchDivisions {
  static constexpr Band York{0.9f, 1}, Full{0.7f, 0.9f}, Good{0.6f, 0.7f}, Short{0.5f, 0.6f};
};

/// Adds the very short ball, which only the joystick controls have.
struct VerticalPitchDivisionsV2 : VerticalPitchDivisions {
  static constexpr Band VShort{0.48f, 0.5f};
};

/// The computer's bowler: draws a line and a length, and a delivery that suits them.
class AI {
 public:
  AI() = default;
  AI(const AI&) = delete;
  AI& operator=(const AI&) = delete;

  void Init(const AIBallsDistribution& ballDistribution);
  /// Sets how often each line and length is drawn: as `currentBowler` likes it, or as given to `Init` if he has no
  /// habits.
  void ChangeCasesForDynamicSwitchCase(const Common::BowlingAbility* currentBowler);
  /// Draws the next ball. Every call returns the same record: copy what must outlive the next call.
  const BallDeliveryOutcome& GetNextball(const BallDeliveryInputs& inputs,
                                         std::shared_ptr<const Common::BallChar> lastBall);
  float SpeedSelector(float minSpeed, float maxSpeed) const;

  static void ChoiceRandom(std::span<const Case> items);
  static int GetRandom(const std::vector<float>& probability);
  /// The kind of delivery for a length: mostly one of `allDeliveryType` that suits it, or the first of them if none
  /// does.
  static BallInputs& GetSelectedBallDelivery(const std::vector<Common::BallDelivery>& allDeliveryType,
                                             PitchLength pitchLength);
  static float GetTurnOrSwing(const BallInputs& selectedBall, const Common::BowlingAbility& ba);

  // Each writes a ball of one length, on the line that was drawn last, into `cdO`. The controls in use decide how.
  void GenerateYork() { cdI.isBowlingV2 ? GenrateYorkV2() : GenrateYorkV1(); }
  void GenerateFull() { cdI.isBowlingV2 ? GenerateFullV2() : GenerateFullV1(); }
  void GenerateGood() { cdI.isBowlingV2 ? GenerateGoodV2() : GenerateGoodV1(); }
  void GenerateShort() { cdI.isBowlingV2 ? GenerateShortV2() : GenerateShortV1(); }
  void GenerateVeryShort() { cdI.isBowlingV2 ? GenerateVeryShortV2() : GenerateShortV1(); }

  // For the joystick controls: also draws a kind of delivery that suits the length.
  void GenrateYorkV2() { GenerateV2("York", PitchLength::Yorker, VerticalPitchDivisionsV2::York); }
  void GenerateFullV2() { GenerateV2("Full", PitchLength::Full, VerticalPitchDivisionsV2::Full); }
  void GenerateGoodV2() { GenerateV2("Good", PitchLength::Good, VerticalPitchDivisionsV2::Good); }
  void GenerateShortV2() { GenerateV2("Short", PitchLength::Short, VerticalPitchDivisionsV2::Short); }
  void GenerateVeryShortV2() { GenerateV2("Very Short", PitchLength::VeryShort, VerticalPitchDivisionsV2::VShort); }

  // For the swipe controls: bounce, turn and speed alone.
  void GenrateYorkV1();
  void GenerateFullV1();
  void GenerateGoodV1();
  void GenerateShortV1();
  void GenerateShortForFTUE();

  float consistency = 0.2f;  // 0 to 1: how close the speed of a ball stays to that of the ball before
  BallDeliveryInputs cdI;    // as given to the last `GetNextball`
  BallDeliveryOutcome cdO;

 private:
  void CreateCasesForDynamicSwitchCase();
  void GenerateV2(const char* name, PitchLength length, Band band);
  float pitchFactor() const;
  engine::vec3 aim() const;
  engine::vec3 bounceTowards(engine::vec3 aimedAt, Band length) const;

  std::array<Case, 5> lines;    // in the order of `HorizontalPitchPositions`
  std::array<Case, 5> lengths;  // from the yorker to the very short ball
  Band line;
  AIBallsDistribution aiBallsDistribution;
  std::shared_ptr<const Common::BallChar> lastBall;
};

}  // namespace Kova::Core::BowlingSystem
