#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/object.hpp"

namespace engine {

class Animator;

/// Records the positions of some objects and what their animators play, and shows it again: slower, from any moment,
/// from any side. Afterwards everything is as it was before.
///
/// Its owner calls `record` at the end of each frame to be kept, and `step` at the beginning of each frame while it
/// shows. The recorded objects are told by the actions "OnReplayStart" and "OnReplayEnd", if they have them.
class ReplayRecorder {
 public:
  ReplayRecorder();
  ~ReplayRecorder();

  // Recording.
  /// Deletes the recording and the list of recorded objects.
  void start();
  /// Records this object, too, from now on. Does nothing if it is already recorded.
  void add(Object& object);
  /// Stops recording this object. If a recording is being shown, the object returns to the present.
  void remove(const Object& object);
  bool has(const Object& object) const;
  /// Records one frame. `note` is stored with it, to find the frame again. Frames that are not recorded take no time
  /// when shown.
  void record(int note = 0);
  /// The length of the recording in seconds.
  float length() const;
  /// Seconds until the first frame with this note, or its whole length.
  float timeOf(int note) const;

  // Showing.
  /// Starts showing the recording. False if there is none.
  bool show(float speed = 1);
  void step();
  /// Ends the showing and returns everything to the present.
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
