#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/animation/skeleton.hpp"
#include "engine/maths.hpp"

namespace engine {

class Animator;
class Camera;
class Object;

/// Where a picture shows what moves.
///
/// A fast screen shows more pictures than the game has frames. Those between two frames show everything between its
/// last two places, and so up to one frame late. What has jumped is shown where it is now, and after a cut of the
/// camera all is. The objects themselves stay where they are.
class Motion {
 public:
  /// Called before each picture. `share` is how far it is on the way from the frame before the last one, 0, to the last
  /// one, 1.
  void begin(float share, const std::vector<Camera*>& cameras);
  Pose place(const Object& object);
  FigurePose pose(const Animator& figure);
  /// Its field of view, since it may zoom.
  float lens(const Camera& camera);

 private:
  /// What something was like after the last two frames.
  template <class T>
  struct Track {
    std::int64_t frame;
    T before, now;
    bool isNew;  // not in the picture of the frame before
  };
  template <class T>
  using Tracks = std::unordered_map<const void*, Track<T>>;
  template <class T>
  const Track<T>& follow(Tracks<T>& tracks, const void* who, const T& now) const;

  float share_ = 1;
  bool isCut_ = false;
  std::int64_t frame_ = 0;
  Tracks<Pose> places_;
  Tracks<FigurePose> poses_;
  Tracks<float> lenses_;
};

}  // namespace engine
