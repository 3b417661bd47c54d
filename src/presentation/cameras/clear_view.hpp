#pragma once

#include <utility>
#include <vector>

#include "engine/object.hpp"

class Player;

/// Leaves out of all pictures who stands between a camera and those whom it shows, as a broadcast would cut to another
/// camera. They come back when it ends.
class ClearView {
 public:
  ClearView() = default;
  ClearView(const ClearView&) = delete;
  ~ClearView() { end(); }

  /// Nobody hides the man who is shown while he goes from one place to another.
  void open(engine::vec3 eye, engine::vec3 from, engine::vec3 to, float lens, const Player& shown);
  /// They step out of the ball's way, and into that of a camera which looks after it.
  void leaveOutUmpires();
  void end();

 private:
  void leaveOut(engine::Object& who);

  std::vector<std::pair<engine::Ref<engine::Object>, int>> layersBefore;
};
