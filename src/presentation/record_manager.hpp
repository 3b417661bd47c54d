#pragma once

#include "engine/replay.hpp"
#include "match/innings.hpp"

/// Records every ball from the run-up until it is dead, and plays an eventful one again before the replay camera.
///
/// While it plays, the match, its players and the ball stand still: each of them asks `isPlaying`.
class RecordManager : public engine::Component {
 public:
  static engine::Ref<RecordManager> Instance;

  /// An eventful ball is being shown again.
  bool isPlaying = false;
  bool isRecording = false;
  float clipTime = 0;
  float legHitTime = 0;
  float slowDownTime = 0;
  bool isSlowDown = false;

  /// Where the innings stood in the frame that is played again.
  InningStates::State GetRecordedInningState() const;

  void startRecording();
  void stopRecording();
  void PauseRecording();
  void ResumeRecording();
  /// Leaves out the first seconds. Where nothing was recorded, nothing happens.
  void startPlayBack(float skipByTime, bool hasVariableTimeScale);
  void stopPlayBack();

  /// 0 at the start of the recording, 1 at its end.
  float GetPlayBackTime() const { return recorder.time(); }
  void SetPlayBackTime(float val) { recorder.setTime(val); }
  void SetPlayBackTimeScale(float val) { recorder.setSpeed(val); }
  /// Seconds of the recording that are shown.
  float lastRecordingTime = 0;

  // Who joins while a ball is recorded.
  void AddReplayObject(engine::Object& object);
  void RemoveReplayObject(const engine::Object& object) { recorder.remove(object); }
  void AddlegUmpireToReplay();

 private:
  void wake() override { Instance = this; }
  void update() override;
  void lateUpdate() override;

  engine::ReplayRecorder recorder;
  bool paused = false;
};
