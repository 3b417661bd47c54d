#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/object.hpp"

namespace engine {

class Animator;

/// Records where some objects are and what their animators play, and shows it again: slower, from any moment, from any
/// side. Afterwards everything is as it was before.
///
/// Whoever owns it calls `record` at the end of each frame worth keeping, and `step` at the begin of each that shows.
/// A recorded object hears of the showing through the actions "OnReplayStart" and "OnReplayEnd", if it has them.
class ReplayRecorder {
 public:
  ReplayRecorder();
  ~ReplayRecorder();

  // Recording.
  /// Forgets what was recorded and who took part.
  void start();
  /// Joins, also while it is recorded. An object that is there already stays as it is.
  void add(Object& object);
  /// Taken out of what is being shown, it is back in the present.
  void remove(const Object& object);
  bool has(const Object& object) const;
  /// One frame; `note` comes back with it. Frames that are left out take no time.
  void record(int note = 0);
  /// Of the recording, in seconds.
  float length() const;
  /// Seconds until the first frame with this note, or its whole length.
  float timeOf(int note) const;

  // Showing.
  /// False where nothing was recorded.
  bool show(float speed = 1);
  void step();
  /// Back to the present.
  void stop();
  bool isShowing() const { return showing_; }
  /// 0 at the start of the recording, 1 at its end, where it stands still.
  float time() const;
  void setTime(float share);
  void skip(float seconds);
  void setSpeed(float speed) { speed_ = speed; }
  /// What was noted in the frame that is shown.
  int note() const;

 private:
  struct Figure;
  struct Track;

  void place(float at);

  std::vector<std::unique_ptr<Track>> tracks_;
  std::vector<int> notes_;
  float untilNext_ = 0;  // seconds until the next frame is kept
  bool showing_ = false;
  float speed_ = 1;
  float at_ = 0;  // seconds since the start
};

}  // namespace engine
