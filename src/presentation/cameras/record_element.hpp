#pragma once

#include <any>
#include <deque>
#include <memory>
#include <string>

#include "engine/animation/animator.hpp"
#include "engine/component.hpp"

/// Where a recorded object was, `playbackTime` seconds into its recording.
struct Frame {
  engine::vec3 position{0};
  engine::quat rotation = engine::kNoTurn;
  float playbackTime = 0;
};

/// A call of an animator that is kept for later: which method, and with which value.
struct AnimatorOp {
  int SetMethod = 0;
  std::any SetParam;
};

/// Carries the state of the game, in words, on an object that is recorded.
class GameStateRecorder : public engine::Component {
 public:
  const std::string& GetGameState() const { return gameState; }
  void UpdateGameState(std::string state) { gameState = std::move(state); }

 private:
  std::string gameState;
};

/// Records the last frames of one object and its animator, apart from the replay of a ball. Its owner drives it.
class RecordElement : public engine::Component {
 public:
  /// The recorded frames, oldest first.
  std::deque<Frame> frames;
  /// Where the object was when the recording began.
  Frame Initialframe;
  /// The frame that was played last.
  int frameNo = 0;

  /// Clears the recording. From now on it keeps the last `newFrameCount` frames.
  void initialize(int newFrameCount);
  void reset();

  void startRecording();
  void getInitial();
  /// Records one frame; called once in each. Does nothing while the game is paused or an ad is shown.
  void recordFrame();
  void stopRecording() { recordsAnimator = false; }

  void startPlayBack(float frameNoF) { playFrame(frameNoF); }
  /// Shows a moment between two recorded frames. In the last two of them, and outside the recording, nothing moves.
  void playFrame(float frameNo2);
  void stopPlayBack();
  /// Puts the object back to where the recording ended.
  void resume_To_Initial();

 private:
  engine::Ref<engine::Animator> animator;
  std::deque<std::shared_ptr<const engine::Animator::Moment>> moments;  // one for each frame; null where none was kept
  bool recordsAnimator = false;
  int frameCount = 0;
  float ta = 0;  // the recording's clock, in seconds
};
