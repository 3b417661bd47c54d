#pragma once

/// The crowd's noise. Silent for now.
class CrowdSoundModulator {
 public:
  static CrowdSoundModulator* instance;

  /// 0 to 1, and the seconds until it is reached.
  float enthusiasmTarget = 0;
  float inTime = 0;

  void SetEnthusiasmTo(float value, float seconds) {
    enthusiasmTarget = value;
    inTime = seconds;
  }
  void PauseCrowdSound() {}
  void ResumeCrowdSound() {}
};
inline CrowdSoundModulator* CrowdSoundModulator::instance = new CrowdSoundModulator;
