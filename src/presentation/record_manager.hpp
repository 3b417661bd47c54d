#pragma once

#include "match/innings.hpp"

#include "engine/object.hpp"

/// Records each ball and plays it again. It never does.
class RecordManager {
 public:
  static RecordManager* Instance;

  bool isPlaying = false;
  bool isRecording = false;
  float clipTime = 0;
  float legHitTime = 0;
  float slowDownTime = 0;
  bool isSlowDown = false;

  /// Where the innings stood in the frame that is played again.
  InningStates::State GetRecordedInningState() const { return InningStates::none; }

  void startRecording() {}
  void stopRecording() {}
  void PauseRecording() {}
  void ResumeRecording() {}
  void startPlayBack(float /*skipByTime*/, bool /*hasVariableTimeScale*/) {}
  void stopPlayBack() {}
  void AddlegUmpireToReplay() {}
  void AddReplayObject(const engine::Object& /*object*/) {}
};
inline RecordManager* RecordManager::Instance = new RecordManager;
