#pragma once

#include <string>
#include <string_view>

/// Plays the effects and the music. Silent for now: an event is the name of a sound.
class SFXManager {
 public:
  static SFXManager* instance;

  std::string sixEvent = "six";
  std::string fourEvent = "four";
  std::string wideEvent = "wide";
  std::string noBallEvent = "noBall";
  std::string commNoBallSirenEvent = "noBallSiren";
  std::string outEvent = "out";
  std::string batHitEvent = "batHit";
  std::string drumsEvent = "drums";
  std::string coinTossEvent = "coinToss";
  std::string logoSwooshEvent = "logoSwoosh";
  std::string step1Event = "step1";
  std::string step2Event = "step2";
  std::string step3Event = "step3";
  std::string stepLEvent = "stepL";
  std::string stepREvent = "stepR";
  std::string keeperCaughtEvent = "keeperCaught";
  std::string keeperStumpsEvent = "keeperStumps";

  void PlaySFX(std::string_view /*event*/) {}
  void PlayButtonSFX() {}
  void PlayBGMusic() {}
  void StopAll() {}
};
inline SFXManager* SFXManager::instance = new SFXManager;
