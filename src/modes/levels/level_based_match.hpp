#pragma once

#include "engine/component.hpp"

/// Starts the match of the level that is loaded. Each match costs one point of energy.
class LevelBasedMatch : public engine::Component {
 public:
  /// Starts the level from the map. For a level that was won before, the player also has to watch a video.
  void LoadLBQuickMatch();

  // From the summary of the last level. Both tell the player if no match can be started.
  static void PlayNextMatch() { hasEnergy() ? StartGame(false) : NoEnergy(); }
  static void ReplayMatch();

  /// Enters sides, rules and ground of the level into the match record. Takes no energy.
  static void setUp();

 private:
  static bool hasEnergy();
  static void NoEnergy();
  static void afterVideo(void (*rewarded)());
  static void StartGame(bool isRetried);
  static void SetStadiumForMatch();
};
