#pragma once

#include "engine/component.hpp"

/// The ways into the match of the level that is loaded. Each costs a point of energy.
class LevelBasedMatch : public engine::Component {
 public:
  /// From the map. A level that was won before costs a video, too.
  void LoadLBQuickMatch();

  // These tell the player where they come to nothing.
  static void PlayNextMatch();
  static void ReplayMatch();

  /// Fills in the record of the match, and costs nothing.
  static void setUp();

 private:
  static bool hasEnergy();
  static void NoEnergy();
  static void afterVideo(void (*rewarded)());
  static void StartGame(bool isRetried);
  static void SetStadiumForMatch();
};
