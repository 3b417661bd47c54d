#pragma once

#include <string>

#include "engine/single.hpp"

/// The stadium's crowd: three layers that never end, whose loudness follows one number, the crowd's enthusiasm.
class CrowdSoundModulator : public engine::Single<CrowdSoundModulator> {
 public:
  /// The enthusiasm to reach, from 0 to 1, and the seconds left until then.
  float enthusiasmTarget = 0;
  float inTime = 0;

  void SetEnthusiasmTo(float val, float seconds);
  void SetupSound(bool enable);
  void PauseCrowdSound();
  void ResumeCrowdSound();

  // Events and parameters of `resources/audio/crowd.xml`, for each of the two mixes.
  struct Mix {
    std::string background, foreground, ambience, pause, resume;
  };
  Mix spatial{"Play_BackgroundCrowd", "Play_ForegroundCrowd", "Play_AmbienceCrowd", "Pause_Crowd", "Resume_Crowd"};
  Mix stereo{"Play_BackgroundCrowd_01", "Play_ForegroundCrowd_01", "Play_AmbienceCrowd_01", "Pause_Crowd_01",
             "Resume_Crowd_01"};
  std::string stopCrowdEvent = "Stop_Crowd";
  std::string rtpcBG = "crowdBackground";
  std::string rtpcFG = "crowdForeground";
  std::string rtpcAmbience = "crowdAmbience";

 private:
  void wake() override;
  void start() override;
  void update() override;
  void destroyed() override;

  const Mix& mix() const;
  void setVolume(float enthu);

  engine::Object& audioSource = anchor("ambience");
  float enthusiasm = 0;
};
