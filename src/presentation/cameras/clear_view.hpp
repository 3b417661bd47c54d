#pragma once

#include <utility>
#include <vector>

#include "engine/object.hpp"

class Player;

/// Makes people invisible who stand between a camera and those whom it shows, where a broadcast would cut to another
/// camera. They come back when it ends.
class ClearView {
 public:
  ClearView() = default;
  ClearView(const ClearView&) = delete;
  ~ClearView() { end(); }

  /// Makes everybody invisible who would cover the player `shown` on his way between two places. `lens` is in degrees.
  void open(engine::vec3 eye, engine::vec3 from, engine::vec3 to, float lens, const Player& shown);
  /// For an umpire's close-up: makes every player invisible of whom an arm or more would stick into it.
  void openForUmpire(engine::vec3 eye, engine::vec3 umpire, float lens);
  /// For a camera that follows the ball: makes the umpires invisible, who step out of its way.
  void openForBall();
  /// Makes one more person invisible.
  void leaveOut(engine::Object& who);
  void end();

 private:
  std::vector<std::pair<engine::Ref<engine::Object>, int>> layersBefore;
};
