#pragma once

#include "engine/component.hpp"
#include "engine/json.hpp"

/// Rain: plans one interruption of a limited-overs match, shortens it at the planned ball and revises the target.
class WeatherManager : public engine::Component {
 public:
  static engine::Ref<WeatherManager> instance;

  enum class DisturbanceScenario : int {
    firstCutShort,
    firstInterrupted,
    secondCutShort,
    secondInterrupted,
    secondStopped,
  };
  /// The planned interruption. The over is 0 while none is planned.
  struct WeatherDisturbance {
    DisturbanceScenario scenario = DisturbanceScenario::firstCutShort;
    int occurrenceOver = 0;
    int occurrenceBall = 0;
    FIELDS(scenario, occurrenceOver, occurrenceBall)
  };

  WeatherDisturbance weatherDisturbance;
  /// An interruption has been planned in this match.
  bool matchModified = false;
  /// Overs to be lost.
  int reducedOversDLS = 0;

  /// When an innings starts, but not when it is resumed: plans rain, or revises the target after a shortened first
  /// innings.
  void CallWeatherSystem();
  /// After every played delivery, before the next over is opened.
  void BallUpdate();

  /// The target that is fair when the first side had other resources than the second, both in percent.
  static int GetParScore(float first, float second, int requiredruns);
  /// Resources left, in percent, with `300 - row` balls of a 50-over innings to come.
  static float resources(int row, int wicketsLost);

 private:
  void wake() override { instance = this; }
  void WeatherOccurence();
  void InitDLSScenario();
  void reviseTarget(float secondResources, int overs);
  void announce();
};
