#pragma once

#include <string>

#include "engine/component.hpp"

/// Rain: plans one interruption of a limited-overs match, shortens it at the planned ball and revises the target.
class WeatherManager : public engine::Component {
 public:
  enum class DisturbanceScenario : int {
    firstCutShort,
    firstInterrupted,
    secondCutShort,
    secondInterrupted,
    secondStopped,
  };
  /// The planned interruption. The over is 0 while none is planned.
  struct WeatherDisturbance {
    bool firstInningOccurrence = false;
    DisturbanceScenario scenario = DisturbanceScenario::firstCutShort;
    int occurrenceOver = 0;
    int occurrenceBall = 0;
  };

  // Resources in percent of the sides batting first and second.
  float r1 = 100;
  float r2 = 0;
  int parScore = 0;
  WeatherDisturbance weatherDisturbance;
  /// An interruption has been planned in this match.
  bool matchModified = false;
  /// Overs to be lost.
  int reducedOversDLS = 0;
  std::string alertMsg;
  std::string alertHeading;

  /// At the start of every innings: plans rain, or revises the target after a shortened first innings.
  void CallWeatherSystem();
  /// After every played delivery.
  void BallUpdate();
  void OverUpdate();
  void ShowPopup();

  static int GetParScore(float first, float second, int requiredruns);
  /// Resources left, in percent, with `300 - row` balls of a 50-over innings to come.
  static float resources(int row, int wicketsLost);

 private:
  void WeatherOccurence();
  void InitDLSScenario();
  void CalculateTargetScore(int wicketsFallen, int maxOvers, int reducedOvers, float resourcesAvailable,
                            int availableOvers);
};
